import { observable, runInAction } from "mobx";
import { toInt, toItems } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { sleep } from "../../../toolkit/timers";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";

const audible = 20;
/** Between two words nobody falls silent. */
const lasts = 1500;
/** Who was heard in so many rounds without a seat did not just leave one. */
const often = 10;

/** Who speaks now. Each seat observes its own user alone. */
export class ActiveSpeakers {
  readonly #speaking = observable.map<number, true>();
  readonly #heardAt = new Map<number, number>();
  /** In how many rounds somebody without a seat was heard. */
  readonly #offSeat = new Map<number, number>();
  readonly #room: ChatRoomData;
  #isWatching = false;

  constructor(room: ChatRoomData) {
    this.#room = room;
  }

  has = (uid: number) => this.#speaking.has(uid);

  /** The engine's volumes: nobody has a number where it means its own user. */
  handleVolumes(volumes: unknown) {
    const now = performance.now();
    const loud = toItems(volumes, ({ uid, volume }) =>
      toInt(volume) < audible ? undefined : toInt(uid) > 0 ? toInt(uid) : Session.uid,
    );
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
    const mayTalk = (uid: number) => uid === config?.uid || positions.some((seat) => seat.uid === uid);
    const told: number[] = [];
    for (const [uid, at] of this.#heardAt) {
      if (now - at >= 1000 || mayTalk(uid)) continue;
      const rounds = (this.#offSeat.get(uid) ?? 0) + 1;
      this.#offSeat.set(uid, rounds % often);
      if (rounds === often) told.push(uid);
    }
    if (told.length) roomApi.reportVoices(rid, told);
  }
}
