import type { Serial } from "../../../../../wire/requestSchema";
import type { UnderAct } from "../../../../../wire/under";
import { toText } from "../../../../base/read";
import { ask } from "../../../../base/requests/ask";
import { askIdempotent, askWithRetry } from "../../../../base/requests/askIdempotent";
import type { FormOf } from "../../../../base/requests/RequestOptions";
import { requestName } from "../../../../base/requests/requestName";
import { refusedAs } from "../../../../base/requests/XhrError";
import { R } from "./R";

/** The same may be wanted anew after something else: each tap is one of its own. */
const send = <At extends UnderAct>(path: At, form: FormOf<At>) => askWithRetry(path, form);

/** What players ask of the running game. Each throws the text to show. */
export const underApi = {
  /** Deals the words, opens the vote, or closes it. */
  setState: (rid: number, uid: number, state: "send" | "vote" | "result") => send("roomunder/setState", { rid, uid, state }),
  pass: (rid: number) => send("roomunder/pass", { rid }),
  /** Sends nothing where no seat tells the game's number. */
  end: async (rid: number, aid: Serial) => void (aid && (await send("roomunder/end", { rid, aid }))),
  setAdmin: (rid: number, position: number) => send("roomunder/setadmin", { rid, position }),
  setMode: (rid: number, fun_mode: boolean) => send("roomunder/change", { rid, fun_mode }),
  /** Who has not heard that it counts may choose the same again, and means the same in this `ballot` alone. */
  vote: (rid: number, position: number, ballot: string) =>
    askIdempotent("roomunder/setVote", { rid, position }, { about: requestName`vote ${ballot} ${position}` }).catch(
      refusedAs(R.string("room_vote_failed")),
    ),
};

/** The user's own. */
export const loadWord = async (rid: number, aid: Serial, signal: AbortSignal) =>
  toText(await ask("roomunder/getText", { form: { rid, aid: aid || "0" }, signal, tries: 3 }));
