import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { Util } from "../../../base/phone/Util";
import { toInt, toText } from "../../../base/read";
import { anySignal } from "../../../toolkit/anySignal";
import { sleep } from "../../../toolkit/timers";
import type { ChatRoomData } from "../session/ChatRoomData";
import { isSeatEmote, type RoomMessage } from "../session/RoomMessage";
import { roomEmoteUrl } from "./roomEmoteUrl";

interface Emote {
  url: string;
  /** Larger than the seat, for emotes with "_new" in their name. */
  isLarge: boolean;
  done(): void;
}

/** Plays the emotes of a person on a seat, one after the other. */
export class SeatEmotes {
  shown: Emote | undefined;
  #last = Promise.resolve();

  constructor(readonly uid: number) {
    makeAutoObservable(this, { uid: false, shown: observableRef });
  }

  follow({ events }: ChatRoomData, life: AbortSignal) {
    const handleMessage = (line: RoomMessage) => {
      const { extra, user } = line;
      const isMine = isSeatEmote(line) && toInt(extra.emote_sender) === this.uid && (!user?.uid || user.uid === this.uid);
      const url = isMine && Util.isAppActive ? roomEmoteUrl(extra) : undefined;
      if (url) this.#last = this.#last.then(() => this.#play(url, toText(extra.emote).includes("_new"), life));
    };
    events.addListener("room.message", handleMessage, life);
  }

  /** Plays an emote once, for at most eight seconds, then pauses before the next one. */
  async #play(url: string, isLarge: boolean, life: AbortSignal) {
    if (life.aborted) return;
    const end = new AbortController();
    const ended = anySignal(life, end.signal);
    runInAction(() => (this.shown = { url, isLarge, done: () => end.abort() }));
    await sleep(8000, ended).catch(() => {});
    end.abort();
    runInAction(() => (this.shown = undefined));
    await sleep(500, life).catch(() => {});
  }
}
