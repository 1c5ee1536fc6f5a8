import { observable, runInAction } from "mobx";
import { toInt, toItems } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { sleep } from "../../../toolkit/timers";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";

const audible = 20;
/** Between two words nobody falls silent. */
const lasts = 1500;

/** Who speaks now. Each seat observes its own user alone. */
export class Speakers {
  readonly #speaking = observable.map<number, true>();
  readonly #heardAt = new Map<number, number>();
  readonly #offSeat = new Map<number, number>();

  readonly #room: ChatRoomData;
  #isWatching = false;

  constructor(room: ChatRoomData) {
    this.#room = room;
  }

  has = (uid: number) => this.#speaking.has(uid);

  /** The engine's volumes: its own user is 0 there. */
  hear(volumes: unknown) {
    const now = performance.now();
    const loud = toItems(volumes, ({ uid, volume }) => (toInt(volume) < audible ? undefined : toInt(uid) || Session.uid));
    runInAction(() => {
      for (const uid of loud) {
        this.#heardAt.set(uid, now);
        this.#speaking.set(uid, true);
      }
    });
    if (loud.length && !this.#isWatching) this.#watch().catch(() => {}); // its sleep ends with the room
  }

  /** Only while somebody speaks: a quiet room lets the phone sleep. */
  async #watch() {
    this.#isWatching = true;
    while (this.#speaking.size) {
      await sleep(500, this.#room.life);
      this.#forget();
      this.#report(this.#room);
    }
    this.#isWatching = false;
  }

  #forget() {
    const now = performance.now();
    runInAction(() => {
      for (const uid of this.#speaking.keys()) {
        if (now - (this.#heardAt.get(uid) ?? 0) >= lasts) this.#speaking.delete(uid);
      }
    });
  }

  /** On a seat, the host and the owner tell the service whom they hear without one. */
  #report({ rid, position, positions, isOwner, config, voice }: ChatRoomData) {
    if (voice.clientRole !== 1 || !position || (position.position > 0 && !isOwner)) return;
    const now = performance.now();
    const uids = [...this.#heardAt].filter(([uid, at]) => {
      if (now - at >= 1000 || uid === config?.uid || positions.some((seat) => seat.uid === uid)) return false;
      const count = (this.#offSeat.get(uid) ?? 0) + 1;
      this.#offSeat.set(uid, count % 10);
      return count === 10;
    });
    if (!uids.length) return;
    roomApi.reportVoices(
      rid,
      uids.map(([uid]) => uid),
    );
  }
}
