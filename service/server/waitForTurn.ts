import { setImmediate as others } from "node:timers/promises";

/** The last waiting request of each caller. */
const waiting = new Map<unknown, Promise<void>>();

/**
 * Starts each caller's requests one by one, with those of others between them, so that many long ones delay only their sender.
 */
export async function waitForTurn(asker: unknown): Promise<void> {
  const before = waiting.get(asker);
  const turn = (async () => {
    await before;
    await others();
  })();
  waiting.set(asker, turn);
  await turn;
  if (waiting.get(asker) === turn) waiting.delete(asker);
}
