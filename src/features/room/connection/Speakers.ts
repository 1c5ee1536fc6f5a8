import { observable, runInAction } from "mobx";
import { toInt, toItems } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { every } from "../../../toolkit/timers";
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

  constructor(room: ChatRoomData) {
    every(500, room.life, () => {
      this.#forget();
      this.#report(room);
    });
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
