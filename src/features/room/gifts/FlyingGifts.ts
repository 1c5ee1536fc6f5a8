import { makeAutoObservable, observableShallow, reaction, runInAction } from "mobx";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { sleep } from "../../../toolkit/timers";
import { isRoomVisible } from "../page/isRoomVisible";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomMessage } from "../session/RoomMessage";
import { FlyingGift } from "./FlyingGift";
import { readGift } from "./readGift";

const maxFlying = 3;
/** How long a gift may wait while the room is out of sight, in ms. Older gifts are not shown. */
const stale = 30_000;

/** All flying gifts. Three fly at a time and the others wait, but mounts never do. */
export class FlyingGifts {
  flying: FlyingGift[] = [];
  #waiting: FlyingGift[] = [];
  readonly #seen = new Set<string>();
  readonly #life: AbortSignal;

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    this.#life = life;
    makeAutoObservable(this, { room: false, flying: observableShallow }, { autoBind: true });
    room.events.addListener("room.message", this.handleMessage, life);
    reaction(isRoomVisible, (isSeen) => isSeen && this.#comeBack(), { signal: life });
  }

  get isBusy() {
    return this.flying.length > 0;
  }

  handleMessage(message: RoomMessage) {
    const gift = readGift(message);
    if (!gift || this.#seen.has(gift.uuid)) return;
    this.#seen.add(gift.uuid);
    const flight = new FlyingGift(gift);
    if (isRoomVisible() && (gift.isMount || this.#free > 0)) this.#start(flight);
    else this.#waiting.push(flight);
  }

  #start(flight: FlyingGift): SafePromise;
  async #start(flight: FlyingGift) {
    runInAction(() => this.flying.push(flight));
    await flight.fly(this.#life).catch((error) => this.#life.aborted || console.warn("A gift does not fly", error));
    if (this.#life.aborted) return;
    runInAction(() => this.flying.splice(this.flying.indexOf(flight), 1));
    if (isRoomVisible()) for (const next of this.#waiting.splice(0, this.#free)) this.#start(next);
  }

  /** How many more gifts may fly. Mounts do not count, so that the end of one starts no extra gift. */
  get #free() {
    return Math.max(0, maxFlying - this.flying.filter(({ gift }) => !gift.isMount).length);
  }

  /** Shows the first gifts that came while the room was out of sight, and drops the others. */
  async #comeBack() {
    await sleep(250, this.#life).catch(() => {});
    if (this.#life.aborted || !this.#free) return; // the next gifts start when the flying ones end
    const fresh = this.#waiting.filter(({ arrived }) => arrived.atMost() < stale);
    this.#waiting = [];
    for (const flight of fresh.slice(0, this.#free)) this.#start(flight);
  }
}
