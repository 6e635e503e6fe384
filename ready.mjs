import { attach } from './scripts/attach.mjs';
for (let i = 0; i < 60; i++) try { const { browser, page } = await attach('/tmp/rec/data/profile'); await page.waitForSelector('#wNew, .modal.open', {timeout: 60000}); await browser.close(); break } catch { await new Promise(r => setTimeout(r, 1000)); }
