import dns from "node:dns";
import { setMaxListeners } from "node:events";
import "fake-indexeddb/auto";
import { vi } from "vitest";

// everything that a page does listens to its one abort signal, so no warning about many listeners
setMaxListeners(0);

// Node.js 20 has no `reportError`
globalThis.reportError ??= (error) => console.error(error);

// a local service that runs beside the tests must not answer them: it would end their logins, for example
const { lookup } = dns;
dns.lookup = ((host: string, ...rest: [never]) => {
  if (!host.endsWith(".localhost")) return lookup(host, ...rest);
  const told = rest.at(-1) as unknown as (error: Error) => void;
  process.nextTick(told, Object.assign(new Error(`Unit tests reach no service: ${host}`), { code: "ENOTFOUND" }));
}) as typeof lookup;

// Vitest's own limit of a second is too short for a busy machine
const { waitFor, waitUntil } = vi;
const patiently = { timeout: 50_000 };
Object.assign(vi, {
  waitFor: (check: () => unknown) => waitFor(check, patiently),
  waitUntil: (check: () => unknown) => waitUntil(check, patiently),
});

// models open sheets, whose touch gestures need `CSS`
globalThis.CSS ??= { supports: () => true } as unknown as typeof CSS;

// MobX only warns of state that is changed outside of its model, which nobody would notice in the output
const { warn } = console;
console.warn = (...said) => {
  if (`${said[0]}`.startsWith("[MobX]")) throw new Error(`${said[0]}`);
  warn(...said);
};
