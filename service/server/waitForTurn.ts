import { setImmediate as others } from "node:timers/promises";

/** The last question of each asker that waits for its turn. */
const waiting = new Map<unknown, Promise<void>>();

/**
 * Of all who ask, each is answered one question at a time: who asks twenty long ones at once waits for them himself.
 * What an answer waits for afterwards keeps nobody.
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
