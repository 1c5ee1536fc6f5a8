import { observable, when } from "mobx";
import { sleep } from "../../toolkit/timers";

/** The gift animations that play over an open chat now. */
export const playingChatGifts = observable.set<object>([], { deep: false });

/**
 * Waits until no gift plays over the chat, for what a gift brings its sender.
 * The reward comes by another connection, so the gift gets a second to be first.
 */
export async function waitForChatGifts() {
  await sleep(1000);
  await when(() => !playingChatGifts.size, { timeout: 20_000 }).catch(() => {}); // a gift that hangs must not hold it up
}
