import { observable, when } from "mobx";
import { sleep } from "../../toolkit/timers";

/** The gift animations that play over an open chat now. */
export const playingChatGifts = observable.set<object>([], { deep: false });

/**
 * Delays a sender's reward until no gift plays over the chat. Waits a second first, as the gift may arrive after the reward.
 */
export async function waitForChatGifts() {
  await sleep(1000);
  await when(() => !playingChatGifts.size, { timeout: 20_000 }).catch(() => {}); // a gift that hangs must not hold up the reward
}
