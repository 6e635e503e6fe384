// Marks the page with the stored look before the first paint, so that nothing dark or unwanted flashes up.
{
  const { zxBoot } = /** @type {{ zxBoot?: { settings?: Record<string, string> } }} */ (globalThis);
  const stored = zxBoot?.settings;
  const root = document.documentElement;
  if (stored?.['zx-theme'] === 'light') root.dataset.theme = 'light';
  if (stored?.['zx-ribbon'] === 'menu') root.dataset.ribbon = 'menu';
}
