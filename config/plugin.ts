import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';
import demo from '../demo/settings.json' with { type: 'json' };
import app from '../package.json' with { type: 'json' };
import build from './config.json' with { type: 'json' };
import development from './config-development.json' with { type: 'json' };
import preProduction from './config-pre-production.json' with { type: 'json' };
import preProduction2 from './config-pre-production-2.json' with { type: 'json' };
import production from './config-production.json' with { type: 'json' };
import quality from './config-quality.json' with { type: 'json' };
import quality2 from './config-quality-2.json' with { type: 'json' };
import quality2Dev from './config-quality-2-dev.json' with { type: 'json' };
import qualityDev from './config-quality-dev.json' with { type: 'json' };

/** The files laid over `config.json`, by the name of their environment. */
const environments = {
  development,
  quality,
  'quality-dev': qualityDev,
  'quality-2': quality2,
  'quality-2-dev': quality2Dev,
  'pre-prod': preProduction,
  'pre-prod-2': preProduction2,
  production,
};

/**
 * Offers the configuration to the app as `virtual:configuration`, and lets the page reach no other
 * hosts than those that stand in it.
 */
export function configuration(mode: string): Plugin {
  const id = 'virtual:configuration';
  return {
    name: 'configuration',
    resolveId: source => (source === id ? `\0${id}` : undefined),
    load(source) {
      if (source !== `\0${id}`) return;
      const json = JSON.stringify(readConfiguration(mode));
      return `export const { configuration, environments } =
        JSON.parse(${json}.replaceAll('{origin}', location.origin));`;
    },
    transformIndexHtml() {
      const content = writeContentPolicy(readConfiguration(mode), mode);
      // At the end of the head: the charset must stand in the page's first 1024 bytes.
      const attrs = { 'http-equiv': 'Content-Security-Policy', content };
      return [{ tag: 'meta', attrs, injectTo: 'head' }];
    },
  };
}

/** The JSON of all files, with each "${NAME}" replaced by what this build was given for it. */
function readConfiguration(mode: string) {
  const addresses = mode === 'production' ? {} : demo.addresses;
  const files = {
    configuration: { ...build, ...addresses },
    environments: {
      ...Object.fromEntries(
        Object.entries(environments).map(([name, file]) => [
          name,
          findDifferences({ ...file, ...addresses }, { ...production, ...addresses }),
        ]),
      ),
      production: { ...production, ...addresses },
    },
  };
  const given = collectValues(mode);
  const missing = new Set<string>();
  const json = JSON.stringify(files).replace(/\$\{([\w-]+)\}/g, (_placeholder, name) => {
    if (!given[name]) missing.add(name);
    return JSON.stringify(given[name] ?? '').slice(1, -1);
  });
  if (missing.size > 0) {
    throw new Error(
      `The build lacks ${[...missing].join(', ')}. Set environment variables of these names, ` +
        'or name a JSON file that holds them in SETTINGS.',
    );
  }
  return json;
}

/** The start carries all environments: of each it is enough to know what production has otherwise. */
function findDifferences(file: object, other: Record<string, unknown>) {
  const isOther = ([name, value]: [string, unknown]) =>
    JSON.stringify(value) !== JSON.stringify(other[name]);
  return Object.fromEntries(Object.entries(file).filter(isOther));
}

function collectValues(mode: string): Record<string, string | undefined> {
  const now = new Date().toISOString();
  const secrets = mode === 'production' ? readSecrets() : demo.secrets;
  return {
    ...secrets,
    ENVIRONMENT_CODE_DIGEST: digestCode(secrets.ENVIRONMENT_CODE),
    version: app.version,
    env: mode === 'production' || mode === 'demo' ? 'production' : 'development',
    'build-date': now.slice(0, 10),
    'build-date-time': now,
  };
}

function readSecrets() {
  const file = process.env.SETTINGS;
  return file ? JSON.parse(readFileSync(file, 'utf8')) : process.env;
}

/** The app only gets to know how to recognise the code. Without one it accepts none. */
function digestCode(code?: string) {
  return code ? createHash('sha256').update(code).digest('hex') : 'none';
}

function writeContentPolicy(json: string, mode: string) {
  // These two are written without "https://".
  const bare = /(?<="(?:ONETRUST_DOMAIN_URL|SALESFORCE_CHAT_LIVE_AGENT_POD)":")[^"]+/g;
  const addresses = json.replace(bare, 'https://$&').match(/https:\/\/[^/"]+/g) ?? [];
  // Without the name and password that some of them hold.
  const hosts = new Set(addresses.map(address => new URL(address).origin));
  // The customer service takes requests as a form.
  const [formHost = ''] = json.match(/(?<="SALESFORCE_FORM_SUBMIT_URL":")https:\/\/[^/"]+/) ?? [];
  // Only the payment by instalments brings code of its own.
  const scriptHosts = json.match(/(?<="KLARNA_SCRIPT_URL(?:_UAT)?":")https:\/\/[^/"]+/g) ?? [];
  return [
    ["default-src 'self'", ...hosts].join(' '),
    // The barcode reader is WebAssembly.
    ["script-src 'self' 'wasm-unsafe-eval'", ...new Set(scriptHosts)].join(' '),
    "base-uri 'none'",
    // Videos, and payments: these lead through the pages of any bank.
    `frame-src 'self' https:${mode === 'production' ? '' : ' http:'}`,
    `form-action 'self' ${formHost}`,
    'img-src * data: blob:',
    "style-src 'self' 'unsafe-inline'",
    "worker-src 'self' blob:",
  ].join('; ');
}
