import { makeAutoObservable, observableRef, reaction } from "mobx";
import { eventCenter } from "../../../../base/events";
import type { ChatLines } from "../../../../link/im/ChatLines";
import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";
import type { Entry } from "../../../../toolkit/PageStack";
import { type GiftConfig, giftOf } from "./playGift";

/** The gifts of one chat play one after another, while no other page covers it. */
export class GiftQueue {
  playing: GiftConfig | undefined;
  /** So many have ended. */
  played = 0;
  readonly #waiting: GiftConfig[] = [];

  constructor(
    readonly lines: ChatLines,
    readonly entry: Pick<Entry<object>, "pagesAbove">,
  ) {
    makeAutoObservable(this, { lines: false, entry: false, playing: observableRef }, { autoBind: true });
    eventCenter.addListener("UserChat.PlayGift", this.hear, lines.life);
    reaction(
      () => !entry.pagesAbove.length,
      () => this.begin(),
      { signal: lines.life },
    );
  }

  /** From now on the gift's card does not begin by itself. */
  hear(message: MessageContent) {
    const gift = giftOf(message);
    if (!gift || message.targetId !== this.lines.targetId) return;
    keepAnswer(message.messageId, { time: Date.now() }).catch(reportError);
    this.#waiting.push(gift);
    this.begin();
  }

  next() {
    this.played++;
    this.playing = undefined;
    this.begin();
  }

  private begin() {
    if (!this.playing && !this.entry.pagesAbove.length) this.playing = this.#waiting.shift();
  }
}
