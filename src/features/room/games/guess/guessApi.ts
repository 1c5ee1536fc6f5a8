import type { GuessActionPath } from "../../../../../wire/guess";
import type { Serial } from "../../../../../wire/requestSchema";
import { toInt, toItems, toObject, toText } from "../../../../base/read";
import { ask } from "../../../../base/requests/ask";
import { askWithRetry } from "../../../../base/requests/askIdempotent";
import type { FormOf } from "../../../../base/requests/RequestOptions";
import { addRefusalText } from "../../../../base/requests/XhrError";
import { R } from "./R";

/**
 * Each tap gets a new request id, since a player may make the same choice again. `failed`: the text if the service gives none.
 */
const send = <At extends GuessActionPath>(path: At, form: FormOf<At>, failed: string) =>
  askWithRetry(path, form).catch(addRefusalText(failed));

/** Requests of players in the running game. Each rejects with the text to show. */
export const guessApi = {
  start: (rid: number) => send("roomguess/start", { rid }, R.string("room_game_start_failed")),
  end: (rid: number, aid: Serial) => send("roomguess/end", { rid, aid: aid || "0" }, R.string("room_end_game_failed")),
  choose: (rid: number, aid: Serial, wid: number) =>
    send("roomguess/choose", { rid, aid: aid || "0", wid }, R.string("room_submit_desc_word_failed")),
  thumbsUp: (rid: number) => send("roomguess/thumbsUp", { rid }, R.string("room_like_failed")),
};

const readWord = ({ id, word }: Record<string, unknown>) => ({ id: toInt(id), word: toText(word) });
export type Word = ReturnType<typeof readWord>;

/** The words to choose from, or the one that the user draws. */
export async function loadWords(rid: number, aid: Serial, signal: AbortSignal): Promise<{ words: Word[]; word: string }> {
  const question = ask("roomguess/gettext", { form: { rid, aid: aid || "0" }, signal, tries: 3 });
  const data: unknown = await question.catch(addRefusalText(R.string("room_get_questions_failed")));
  return { words: toItems(data, readWord), word: toText(toObject(data).word) };
}
