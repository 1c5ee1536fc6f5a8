import { makeAutoObservable } from "mobx";
import { guessLines } from "../../../../../../wire/guess";
import type { Trace } from "../../../../../../wire/trace/Trace";
import { oneOf, toInt, toText } from "../../../../../base/read";
import { Session } from "../../../../../base/session/Session";
import { Toast } from "../../../../../kit/dialogs/Toast";
import { Attempt } from "../../../../../kit/loading/Attempt";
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
  /** Nobody likes one drawing twice. */
  hasLiked = false;
  readonly like = new Attempt(() => guessApi.thumbsUp(this.result.room.rid));
  #turn = new AbortController();

  constructor(readonly entry: Entry<Result>) {
    makeAutoObservable(this, { entry: false, like: false }, { autoBind: true });
    this.result.room.events.addListener("room.message", this.hear, entry.life);
    entry.life.addEventListener("abort", () => this.#turn.abort(), { once: true });
    this.#wait();
  }

  get result() {
    return this.entry.args;
  }

  hear({ type, message, extra }: RoomMessage) {
    if (type !== "guess" || oneOf(guessLines, extra.subType) !== "thumbsUp") return;
    this.likeNum++;
    this.hasLiked ||= toInt(extra.uid) === Session.uid;
    Toast.show(`${toText(extra.name)} ${message}`);
    this.#wait();
  }

  #wait() {
    this.#turn.abort();
    this.#turn = new AbortController();
    after(10_000, this.#turn.signal, () => this.entry.close());
  }
}
