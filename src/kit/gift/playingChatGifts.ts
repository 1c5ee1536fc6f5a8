import { observable, when } from "mobx";
import { sleep } from "../../toolkit/timers";

/** What plays gifts over an open chat right now. */
export const playingChatGifts = observable.set<object>([], { deep: false });

/** A gift and what it brings its giver come over two lines: the gift gets a moment to be first. One that is later still flies after the card. */
export async function waitForChatGifts() {
  await sleep(1000);
  await when(() => !playingChatGifts.size, { timeout: 20_000 }).catch(() => {}); // one that hangs keeps nothing from anybody
}
