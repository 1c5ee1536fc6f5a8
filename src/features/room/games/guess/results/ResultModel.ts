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
  /** The drawer's name and picture. */
  name: string;
  icon: string;
  trace: Trace | undefined;
  canThumbsUp: boolean;
}

/** The word and the drawing of a turn. Each like keeps the dialog open for longer. */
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
  /** Includes likes that came before this dialog opened. */
  get likeNum() {
    return this.result.game.likes;
  }

  /** Sends a like. Each tap counts. */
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
