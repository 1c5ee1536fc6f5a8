import { makeAutoObservable, observableRef } from "mobx";
import type { Gifts } from "../../kit/prize/Gifts";
import { JsTimer } from "../../toolkit/timers";

export interface ShownPrize {
  name: string;
  /** A path in the storage. */
  image: string;
  count: number;
}

/** "won": a prize that zooms in over the page. "pieces" fly together, and the prize "made" of them shines in the dark. */
export type PrizeScene = { is: "pieces" } | { is: "won" | "made"; prize: ShownPrize };

/** How long each scene lasts, in milliseconds. Fixed, so that a picture that fails to load makes no scene longer. */
const lengths = { pieces: 1200, won: 1500, made: 2000 };
const patience = 60_000;
const maxTimes = 99;

/** The animations of rewards over all pages, one at a time. */
export class BoxShow {
  /** Gifts that the user got in a room and has not looked at yet. */
  waiting: Gifts[] = [];
  scene: PrizeScene | undefined = undefined;
  /** Counts the scenes, because the same one may come twice in a row. */
  turn = 0;
  #at = 0;
  #combined: PrizeScene[][] = [];
  #won: PrizeScene[][] = [];
  #timer = 0;
  #patience = 0;
  readonly #open: (gifts: Gifts[]) => unknown;

  constructor(open: (gifts: Gifts[]) => unknown) {
    this.#open = open;
    makeAutoObservable(this, { waiting: observableRef, scene: observableRef }, { autoBind: true });
  }

  keep(gifts: Gifts[]) {
    if (!gifts.length) return;
    this.waiting = gifts;
    JsTimer.clearTimeout(this.#patience);
    this.#patience = JsTimer.setTimeout(this.forget, patience);
  }

  forget() {
    this.waiting = [];
  }

  look() {
    const gifts = this.waiting;
    this.forget();
    this.#open(gifts);
  }

  /** Plays a prize as often as it was won. */
  win(prize: ShownPrize) {
    const times = Math.min(Math.max(prize.count, 1), maxTimes);
    this.#add(
      this.#won,
      Array.from({ length: times }, () => ({ is: "won", prize })),
    );
  }

  combine(prizes: ShownPrize[]) {
    if (prizes.length) this.#add(this.#combined, [{ is: "pieces" }, ...prizes.map((prize) => ({ is: "made" as const, prize }))]);
  }

  /** Called when a scene is over, or the user taps it. */
  next() {
    if (this.#playing?.[this.#at + 1]) return this.#begin(this.#at + 1);
    (this.#combined.length ? this.#combined : this.#won).shift();
    this.#begin(0);
  }

  /** Clears everything, so that the next account sees nothing of it. */
  clear() {
    this.#combined = [];
    this.#won = [];
    this.#begin(0);
    this.forget();
  }

  get #playing() {
    return this.#combined[0] ?? this.#won[0];
  }

  /** Adds scenes. Prizes made of pieces come first: they interrupt a prize from a box, which then starts again. */
  #add(queue: PrizeScene[][], scenes: PrizeScene[]) {
    const before = this.#playing;
    queue.push(scenes);
    if (this.#playing !== before) this.#begin(0);
  }

  #begin(at: number) {
    JsTimer.clearTimeout(this.#timer);
    this.#at = at;
    this.turn++;
    this.scene = this.#playing?.[at];
    if (this.scene) this.#timer = JsTimer.setTimeout(this.next, lengths[this.scene.is]);
  }
}
