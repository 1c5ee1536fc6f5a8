/*
 * Times `ask` from the call to the read response, with `fetch` replaced by a function that answers
 * at once from memory. Twelve rounds of 500 requests run one after another, and the fastest round
 * counts.
 */
import { Config } from "../src/base/phone/Config";
import { System } from "../src/base/phone/System";
import { ask } from "../src/base/requests/ask";
import { Session } from "../src/base/session/Session";
import type { Figure } from "./figure";

/** The processing of one signed request and its response, without the network. */
export default async (): Promise<Figure[]> => {
  await Config.init();
  await Session.setValues({ uid: 1, token: "token" });
  const { fetch } = globalThis;
  const body = new TextEncoder().encode('{"success":true,"data":{"list":[]}}').buffer;
  const reply = { status: 200, url: `${System.domain}friend/data`, headers: new Headers(), arrayBuffer: async () => body };
  // Each request gets a response object of its own, but all share one body buffer.
  globalThis.fetch = async () => ({ ...reply }) as unknown as Response;
  let best = Number.POSITIVE_INFINITY; // other programs can only slow a round down
  for (let round = 0; round < 12; round++) {
    const start = performance.now();
    for (let page = 0; page < 500; page++) await ask("friend/data", { form: { page, type: "fans" } });
    // The mean of a round: 50 ms for 500 requests give 0.1 ms each.
    best = Math.min(best, (performance.now() - start) / 500);
  }
  globalThis.fetch = fetch;
  return [{ name: "signed, sent and read", value: best, unit: "ms", limit: 0.2 }];
};
