import { makeAutoObservable } from "mobx";
import { guessLines } from "../../../../../../wire/guess";
import type { Trace } from "../../../../../../wire/trace/Trace";
import { oneOf, toText } from "../../../../../base/read";
import { showError, Toast } from "../../../../../kit/dialogs/Toast";
import type { Entry } from "../../../../../toolkit/PageStack";
import { after } from "../../../../../toolkit/timers";
import type { ChatRoomData } from "../../../session/ChatRoomData";
import type { RoomMessage } from "../../../session/RoomMessage";
import { guessApi } from "../guessApi";

export interface Result {
  room: ChatRoomData;
  answer: string;
  /** Of who has drawn. */
  name: string;
  icon: string;
  trace: Trace | undefined;
  canThumbsUp: boolean;
}

/** A turn's word and drawing. It stays as long as somebody likes it, and a while more. */
export class ResultModel {
  likeNum = 0;
  #turn = new AbortController();

  constructor(readonly entry: Entry<Result>) {
    makeAutoObservable(this, { entry: false }, { autoBind: true });
    this.result.room.events.addListener("room.message", this.hear, entry.life);
    entry.life.addEventListener("abort", () => this.#turn.abort(), { once: true });
    this.#wait();
  }

  get result() {
    return this.entry.args;
  }

  /** Each tap counts. */
  like() {
    guessApi.thumbsUp(this.result.room.rid).catch(showError);
  }

  hear({ type, message, extra }: RoomMessage) {
    if (type !== "guess" || oneOf(guessLines, extra.subType) !== "thumbsUp") return;
    this.likeNum++;
    Toast.show(`${toText(extra.name)} ${message}`);
    this.#wait();
  }

  #wait() {
    this.#turn.abort();
    this.#turn = new AbortController();
    after(10_000, this.#turn.signal, () => this.entry.close());
  }
}
