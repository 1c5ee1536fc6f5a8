import type { Serial } from "../../../../../wire/requestSchema";
import type { UnderActionPath } from "../../../../../wire/under";
import { toText } from "../../../../base/read";
import { ask } from "../../../../base/requests/ask";
import { askIdempotent, askWithRetry } from "../../../../base/requests/askIdempotent";
import type { FormOf } from "../../../../base/requests/RequestOptions";
import { requestName } from "../../../../base/requests/requestName";
import { addRefusalText } from "../../../../base/requests/XhrError";
import { R } from "./R";

/** Each tap gets a new request id, since a player may make the same choice again. */
const send = <At extends UnderActionPath>(path: At, form: FormOf<At>) => askWithRetry(path, form);

/** Requests of players in the running game. Each rejects with the text to show. */
export const underApi = {
  /** Deals the words, opens the vote, or closes it. */
  setState: (rid: number, uid: number, state: "send" | "vote" | "result") => send("roomunder/setState", { rid, uid, state }),
  pass: (rid: number) => send("roomunder/pass", { rid }),
  /** Ends the game. Does nothing if its id is unknown. */
  end: async (rid: number, aid: Serial) => void (aid && (await send("roomunder/end", { rid, aid }))),
  setAdmin: (rid: number, position: number) => send("roomunder/setadmin", { rid, position }),
  setMode: (rid: number, fun_mode: boolean) => send("roomunder/change", { rid, fun_mode }),
  /** Votes once for a seat in each `ballot`, however often it is sent, because a response may be lost. */
  vote: (rid: number, position: number, ballot: string) =>
    askIdempotent("roomunder/setVote", { rid, position }, { about: requestName`vote ${ballot} ${position}` }).catch(
      addRefusalText(R.string("room_vote_failed")),
    ),
};

/** Loads the user's own word. */
export const loadWord = async (rid: number, aid: Serial, signal: AbortSignal) =>
  toText(await ask("roomunder/getText", { form: { rid, aid: aid || "0" }, signal, tries: 3 }));
