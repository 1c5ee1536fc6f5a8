import { action, makeAutoObservable, observableRef, reaction } from "mobx";
import { clock } from "../../../../base/clock";
import { eventCenter } from "../../../../base/events";
import { playingChatGifts } from "../../../../kit/gift/playingChatGifts";
import type { ChatLines } from "../../../../link/im/ChatLines";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import type { Entry } from "../../../../toolkit/PageStack";
import { type GiftConfig, readGiftConfig } from "./readGiftConfig";

/** Plays the gifts of one chat one after another, while no page and no dialog covers it. */
export class GiftQueue {
  playing: GiftConfig | undefined;
  /** The number of gifts that have ended. */
  played = 0;
  readonly #waiting: GiftConfig[] = [];

  constructor(
    readonly lines: ChatLines,
    readonly entry: Pick<Entry<object>, "pagesAbove" | "stack">,
  ) {
    makeAutoObservable(this, { lines: false, entry: false, playing: observableRef }, { autoBind: true });
    eventCenter.addListener("UserChat.PlayGift", this.handleMessage, lines.life);
    reaction(
      () => this.isCovered,
      () => this.begin(),
      { signal: lines.life },
    );
    reaction(
      () => !!this.playing,
      (isPlaying) => (isPlaying ? playingChatGifts.add(this) : playingChatGifts.delete(this)),
      { signal: lines.life },
    );
    const end = action(() => playingChatGifts.delete(this));
    lines.life.addEventListener("abort", end, { once: true });
  }

  /** Queues the gift of a message. Marks the message, so that its card does not start the gift again. */
  handleMessage(message: MessageContent) {
    const gift = readGiftConfig(message);
    if (!gift || message.targetId !== this.lines.targetId) return;
    saveMessageAnswer(message.messageId, { time: clock.now }).catch(reportError);
    this.#waiting.push(gift);
    this.begin();
  }

  next() {
    this.played++;
    this.playing = undefined;
    this.begin();
  }

  private get isCovered() {
    const { pagesAbove, stack } = this.entry;
    return pagesAbove.length > 0 || stack.top?.screen.kind === "dialog";
  }

  private begin() {
    if (!this.playing && !this.isCovered) this.playing = this.#waiting.shift();
  }
}
