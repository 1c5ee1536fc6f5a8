import dns from "node:dns";
import { setMaxListeners } from "node:events";
import "fake-indexeddb/auto";
import { vi } from "vitest";

// all that a page does hangs on its one life
setMaxListeners(0);

// Node.js 20 hands errors that nobody caught to the process only
globalThis.reportError ??= (error) => console.error(error);

// a browser finds every `.localhost` on this machine, Node.js 20 does not
const { lookup } = dns;
dns.lookup = ((host: string, ...rest: [never]) =>
  lookup(host.endsWith(".localhost") ? "127.0.0.1" : host, ...rest)) as typeof lookup;

// Vitest itself gives up after a second, which a busy machine may need
const { waitFor, waitUntil } = vi;
const patiently = { timeout: 50_000 };
Object.assign(vi, {
  waitFor: (check: () => unknown) => waitFor(check, patiently),
  waitUntil: (check: () => unknown) => waitUntil(check, patiently),
});

// models open sheets, and with them comes what feels for a finger
globalThis.CSS ??= { supports: () => true } as unknown as typeof CSS;

// whoever changes state outside of its model reads a warning, which nobody would see among the others
const { warn } = console;
console.warn = (...said) => {
  if (`${said[0]}`.startsWith("[MobX]")) throw new Error(`${said[0]}`);
  warn(...said);
};
