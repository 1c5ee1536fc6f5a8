import { makeAutoObservable } from "mobx";
import type { Trace } from "../../../../../../wire/trace/Trace";
import { toText } from "../../../../../base/read";
import { showError, Toast } from "../../../../../kit/dialogs/Toast";
import type { Entry } from "../../../../../toolkit/PageStack";
import { runAfter } from "../../../../../toolkit/timers";
import type { RoomMessage } from "../../../session/RoomMessage";
import type { GuessGame } from "../GuessGame";
import { guessApi } from "../guessApi";
import { isLikeMessage } from "./isLikeMessage";

export interface Result {
  game: Pick<GuessGame, "room" | "likes">;
  answer: string;
  /** Of who has drawn. */
  name: string;
  icon: string;
  trace: Trace | undefined;
  canThumbsUp: boolean;
}

/** A turn's word and drawing. It stays as long as somebody likes it, and a while more. */
export class ResultModel {
  #turn = new AbortController();

  constructor(readonly entry: Entry<Result>) {
    makeAutoObservable(this, { entry: false }, { autoBind: true });
    this.result.game.room.events.addListener("room.message", this.handleMessage, entry.life);
    entry.life.addEventListener("abort", () => this.#turn.abort(), { once: true });
    this.#wait();
  }

  get result() {
    return this.entry.args;
  }
  /** With those that came before its user did. */
  get likeNum() {
    return this.result.game.likes;
  }

  /** Each tap counts. */
  like() {
    guessApi.thumbsUp(this.result.game.room.rid).catch(showError);
  }

  handleMessage(line: RoomMessage) {
    if (!isLikeMessage(line)) return;
    Toast.show(`${toText(line.extra.name)} ${line.message}`);
    this.#wait();
  }

  #wait() {
    this.#turn.abort();
    this.#turn = new AbortController();
    runAfter(10_000, this.#turn.signal, () => this.entry.close());
  }
}
