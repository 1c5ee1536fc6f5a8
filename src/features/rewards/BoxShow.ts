import { makeAutoObservable, observableRef } from "mobx";
import type { Gifts } from "../../kit/prize/Gifts";
import { JsTimer } from "../../toolkit/timers";

export interface ShownPrize {
  name: string;
  /** A path in the storage. */
  image: string;
  count: number;
}

/** A box's prize zooms in over the open page. Pieces fly together, and what they become shines in the dark. */
export type PrizeScene = { is: "pieces" } | { is: "won" | "made"; prize: ShownPrize };

/** In ms. Nothing that fails to load makes a scene longer. */
const lengths = { pieces: 1200, won: 1500, made: 2000 };
const patience = 60_000;
const most = 99;

/** What rewards lay over all pages, one thing at a time. */
export class BoxShow {
  /** What was given in a room and not looked at yet. */
  waiting: Gifts[] = [];
  scene: PrizeScene | undefined = undefined;
  /** Grows with each scene: the same one may come again. */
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

  /** Each one of it zooms in by itself. */
  win(prize: ShownPrize) {
    const times = Math.min(Math.max(prize.count, 1), most);
    this.#add(
      this.#won,
      Array.from({ length: times }, () => ({ is: "won", prize })),
    );
  }

  combine(prizes: ShownPrize[]) {
    if (prizes.length) this.#add(this.#combined, [{ is: "pieces" }, ...prizes.map((prize) => ({ is: "made" as const, prize }))]);
  }

  /** The time of a scene is over, or its user has seen enough of it. */
  next() {
    if (this.#playing?.[this.#at + 1]) return this.#begin(this.#at + 1);
    (this.#combined.length ? this.#combined : this.#won).shift();
    this.#begin(0);
  }

  /** The next account sees nothing of this one. */
  clear() {
    this.#combined = [];
    this.#won = [];
    this.#begin(0);
    this.forget();
  }

  get #playing() {
    return this.#combined[0] ?? this.#won[0];
  }

  /** What pieces become goes first: a box's prize that it breaks off begins anew afterwards. */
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
