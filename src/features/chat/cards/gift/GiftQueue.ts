import { makeAutoObservable, observableRef } from "mobx";
import { eventCenter } from "../../../../base/events";
import type { ChatLines } from "../../../../link/im/ChatLines";
import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { type GiftConfig, giftOf } from "./playGift";

/** The gifts of one chat play one after another. */
export class GiftQueue {
  playing: GiftConfig | undefined;
  /** So many have ended. */
  played = 0;
  readonly #waiting: GiftConfig[] = [];

  constructor(readonly lines: ChatLines) {
    makeAutoObservable(this, { lines: false, playing: observableRef }, { autoBind: true });
    eventCenter.addListener("UserChat.PlayGift", this.hear, lines.life);
  }

  /** From now on the gift's card does not begin by itself. */
  hear(message: MessageContent) {
    const gift = giftOf(message);
    if (!gift || message.targetId !== this.lines.targetId) return;
    keepAnswer(message.messageId, { time: Date.now() }).catch(reportError);
    if (this.playing) this.#waiting.push(gift);
    else this.playing = gift;
  }

  next() {
    this.played++;
    this.playing = this.#waiting.shift();
  }
}
