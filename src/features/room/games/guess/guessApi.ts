import type { GuessAct } from "../../../../../wire/guess";
import { toInt, toItems, toMap, toText } from "../../../../base/read";
import { ask } from "../../../../base/requests/ask";
import { askOnce } from "../../../../base/requests/askOnce";
import type { FormOf } from "../../../../base/requests/Question";

/** The same may be wanted anew after something else: each tap is one of its own. */
const send = <At extends GuessAct>(path: At, form: FormOf<At>) => askOnce(path, form, crypto.randomUUID());

/** What players ask of the running game. Each throws the text to show. */
export const guessApi = {
  start: (rid: number) => send("roomguess/start", { rid }),
  end: (rid: number, aid: number) => send("roomguess/end", { rid, aid }),
  choose: (rid: number, aid: number, wid: number) => send("roomguess/choose", { rid, aid, wid }),
  thumbsUp: (rid: number) => send("roomguess/thumbsUp", { rid }),
};

const readWord = ({ id, word }: Record<string, unknown>) => ({ id: toInt(id), word: toText(word) });
export type Word = ReturnType<typeof readWord>;

/** Some to choose from, or the one that the user draws. */
export async function loadWords(rid: number, aid: number, signal: AbortSignal): Promise<{ words: Word[]; word: string }> {
  const data: unknown = await ask("roomguess/gettext", { form: { rid, aid }, signal, tries: 3 });
  return { words: toItems(data, readWord), word: toText(toMap(data).word) };
}
