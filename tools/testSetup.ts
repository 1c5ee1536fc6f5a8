import dns from "node:dns";
import { setMaxListeners } from "node:events";
import "fake-indexeddb/auto";
import { vi } from "vitest";
import { pageConfig } from "../src/base/deployment.ts";

// turns off the warning about many listeners, as everything that a page does listens to one abort signal
setMaxListeners(0);

// Node.js 20 has no `reportError`
globalThis.reportError ??= (error) => console.error(error);

// browsers resolve every `.localhost` to this machine, Node.js 20 does not
const { lookup } = dns;
dns.lookup = ((host: string, ...rest: [never]) =>
  lookup(host.endsWith(".localhost") ? "127.0.0.1" : host, ...rest)) as typeof lookup;

// a local service that runs beside the tests must not answer them: it would end their logins, for example
const { fetch } = globalThis;
const ownPorts = Object.values(pageConfig.ports).map(String);
globalThis.fetch = async (target, options) => {
  const { port } = new URL(target instanceof Request ? target.url : target);
  if (ownPorts.includes(port)) throw new TypeError("fetch failed");
  return fetch(target, options);
};
Reflect.deleteProperty(globalThis, "WebSocket"); // tests that need one set it

// Vitest's own limit of a second is too short for a busy machine
const { waitFor, waitUntil } = vi;
const patiently = { timeout: 50_000 };
Object.assign(vi, {
  waitFor: (check: () => unknown) => waitFor(check, patiently),
  waitUntil: (check: () => unknown) => waitUntil(check, patiently),
});

// models open sheets, whose touch gestures need `CSS`
globalThis.CSS ??= { supports: () => true } as unknown as typeof CSS;

// fails a test that changes state outside of its model: MobX only prints a warning, which nobody would notice
const { warn } = console;
console.warn = (...said) => {
  if (`${said[0]}`.startsWith("[MobX]")) throw new Error(`${said[0]}`);
  warn(...said);
};
