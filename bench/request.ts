import { ask } from "../src/base/ask";
import { Config } from "../src/base/Config";
import { Session } from "../src/base/Session";
import { System } from "../src/base/System";

/** Milliseconds of script for one signed request and its answer, without the network. */
export async function request(rounds = 5000): Promise<number> {
  await Config.init();
  await Session.setValues({ uid: 1, token: "token" });
  const { fetch } = globalThis;
  const body = new TextEncoder().encode('{"success":true,"data":{"list":[]}}').buffer;
  const reply = { status: 200, url: `${System.domain}room/found`, headers: new Headers(), arrayBuffer: async () => body };
  const run = async () => {
    const start = performance.now();
    for (let round = 0; round < rounds; round++) await ask("room/found", { form: { page: round, type: "hot" } });
    return (performance.now() - start) / rounds;
  };
  globalThis.fetch = async () => ({ ...reply }) as unknown as Response;
  try {
    await run(); // the second round finds the script compiled
    return await run();
  } finally {
    globalThis.fetch = fetch;
  }
}
