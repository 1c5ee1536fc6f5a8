import { observable, runInAction } from "mobx";
import { toInt, toItems } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { sleep } from "../../../toolkit/timers";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";

const audible = 20;
/** How long a visitor still counts as speaking after the last sound, in milliseconds. */
const speechHold = 1500;
/** Checks before a speaker without a seat is reported, because he may have just left his seat. */
const maxRounds = 10;

/** The users who speak now. Each seat observes only its own user. */
export class ActiveSpeakers {
  readonly #speaking = observable.map<number, true>();
  readonly #heardAt = new Map<number, number>();
  /** The number of checks in which each speaker without a seat was heard. */
  readonly #offSeat = new Map<number, number>();
  readonly #room: ChatRoomData;
  #isWatching = false;

  constructor(room: ChatRoomData) {
    this.#room = room;
  }

  has = (uid: number) => this.#speaking.has(uid);

  /** Handles the volumes from the voice engine, in which the user's own has no id. */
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
    if (loud.length && !this.#isWatching) this.#watch().catch(() => {}); // rejects when the room ends
  }

  /** Runs only while a visitor speaks, so that the phone can sleep in a quiet room. */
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
        if (now - (this.#heardAt.get(uid) ?? 0) >= speechHold) this.#speaking.delete(uid);
      }
    });
  }

  /** Reports people who are heard without a seat. Only the host and the owner do so, while on a seat. */
  #report({ rid, position, positions, isOwner, config, voice }: ChatRoomData) {
    if (voice.clientRole !== 1 || !position || (position.position > 0 && !isOwner)) return;
    const now = performance.now();
    const mayTalk = (uid: number) => uid === config?.uid || positions.some((seat) => seat.uid === uid);
    const told: number[] = [];
    for (const [uid, at] of this.#heardAt) {
      if (now - at >= 1000 || mayTalk(uid)) continue;
      const rounds = (this.#offSeat.get(uid) ?? 0) + 1;
      this.#offSeat.set(uid, rounds % maxRounds);
      if (rounds === maxRounds) told.push(uid);
    }
    if (told.length) roomApi.reportVoices(rid, told);
  }
}
