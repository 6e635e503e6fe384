// How long the editor takes from the start of its process to a page that can be used, against a bare browser.
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findBrowser } from '../desktop/find-browser';
