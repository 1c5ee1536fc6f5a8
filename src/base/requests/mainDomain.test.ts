/*
 * Tests how the app moves to another domain of the service: a change with the right key is applied
 * and stored, others are ignored, and the check at the start repeats until it gets a record.
 * Modules are loaded anew for each start, so what one start passes to the next is the stored
 * setting. The waits run on fake timers.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { deployment } from "../deployment";
import type { ConfigKey } from "../phone/Config";
import { md5 } from "./md5";

const keyed = (domain: unknown, port: unknown) => ({ domain, port, key: md5(`${domain}${port}${deployment.domainCheckSalt}`) });

/** Starts the app with what the last start has stored. */
async function start() {
  // Without this the imports below would return the modules already loaded, with `System` still on
  // the changed domain.
  vi.resetModules();
  const { Config } = await import("../phone/Config");
  await Config.init();
  const { registerScreen } = await import("../../toolkit/PageStack");
  registerScreen("/", async () => ({ open: () => {}, View: () => null }));
  const { stack } = await import("../../toolkit/stack");
  const { System } = await import("../phone/System");
  const domains = await import("./mainDomain");
  domains.restoreDomain();
  return { Config, System, stack, ...domains };
}

// Vitest runs the returned function after each test.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  return () => vi.useRealTimers();
});

test("a change of the domain with the right key changes all URLs, opens the app again and is kept", async () => {
  const { changeDomain, System, stack } = await start();
  // Not awaited yet, as `changeDomain` sets the domain first and then sleeps for a second on a
  // fake timer, which would never end here.
  const moved = changeDomain(keyed("b.quorin.localhost", "0"));
  expect(System.domain).toBe("http://api.b.quorin.localhost/");
  expect(System.logDomain).toBe("http://log.b.quorin.localhost/");
  expect(System.webSocketDomain).toBe("ws://websocket.b.quorin.localhost:6545");
  await vi.advanceTimersByTimeAsync(1000);
  expect([await moved, stack.top?.name]).toEqual([true, "/"]);

  expect((await start()).System.domain).toBe("http://api.b.quorin.localhost/");
});

test("a change of the domain without the right key, or to a foreign domain, is ignored", async () => {
  const { changeDomain, System, Config, restoreDomain } = await start();
  const before = System.mainDomain;
  // These keys are valid, so the domain alone must cause the refusal: `evilquorin.localhost` lacks
  // the dot before the own domain, another has it in the path, 5 is no text, and `before` is
  // already in use.
  const foreign = [
    "evil.example",
    "quorin.localhost.example",
    "evilquorin.localhost",
    "evil.example/.quorin.localhost",
    5,
    before,
  ];
  for (const domain of foreign) expect(await changeDomain(keyed(domain, 0))).toBe(false);
  const { key } = keyed("c.quorin.localhost", 0);
  expect(await changeDomain({ domain: "c.quorin.localhost", port: 0, key: key.toUpperCase() })).toBe(false);
  // The key covers the port too, so one made for port 0 does not fit port 1.
  expect(await changeDomain({ domain: "c.quorin.localhost", port: 1, key })).toBe(false);
  expect(await changeDomain(null)).toBe(false);

  for (const saved of ['{"domain":"evil.example","port":0}', '{"domain":"c.quorin.localhost"}', "[", "[5]"]) {
    await Config.set("System.Domain" as ConfigKey, saved);
    restoreDomain();
  }
  expect(System.mainDomain).toBe(before);
});

test("the app checks at its start whether the service has moved, and tries again without a response", async () => {
  const { followDomainMove, System } = await start();
  const { domain: __domain, port: __port, key: __key } = keyed("d.quorin.localhost", 8080);
  const asked = vi
    .spyOn(globalThis, "fetch")
    .mockRejectedValueOnce(new TypeError())
    .mockResolvedValueOnce(new Response("<html>"))
    .mockResolvedValueOnce(Response.json({ success: true, __domain, __port, __key }));
  const checked = followDomainMove();
  // Requests go out at 0, 6 and 12 seconds, so two have been made by now. The third brings the
  // record, and the second that `changeDomain` sleeps ends at 13.
  await vi.advanceTimersByTimeAsync(11_000);
  expect(asked).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(2000);
  await checked;
  expect(System.domain).toBe("http://api.d.quorin.localhost:8080/");
  asked.mockRestore();
});
