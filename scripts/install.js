import { execSync } from 'node:child_process';
import { existsSync, readFileSync, statSync, utimesSync } from 'node:fs';
import { findChromium } from './chromium.js';

// Runs before the app and the tests, when there may be no packages yet: it uses Node alone.
// npm writes this file at the end of every installation.
const installed = 'node_modules/.package-lock.json';

if (arePackagesStale()) installPackages();
if (process.argv.includes('--browser') && !findChromium()) installBrowser();

function arePackagesStale() {
  return (
    !existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs
  );
}

function installPackages() {
  console.log('Installing the packages ...');
  run('npm install --no-audit --no-fund', 'The packages could not be installed.');
  utimesSync(installed, new Date(), new Date()); // npm leaves it alone when nothing has changed
}

function installBrowser() {
  const help = 'The tests need Chromium: install it, or name its program in CHROMIUM.';
  if (isDebian() && process.getuid?.() === 0) {
    run('apt-get update && apt-get install --yes chromium', help);
  } else {
    run('npx playwright install chromium', help);
  }
}

function isDebian() {
  const release = '/etc/os-release';
  return existsSync(release) && /^ID=debian$/m.test(readFileSync(release, 'utf8'));
}

/**
 * @param {string} command
 * @param {string} help what to say when it fails
 */
function run(command, help) {
  try {
    execSync(command, { stdio: 'inherit' });
  } catch {
    console.error(help);
    process.exit(1);
  }
}
