import { matchErrors } from "../../../wire/premade";
import type { Push } from "../../../wire/pushes";
import type { RequestFields } from "../../../wire/requestSchema";
import { eventCenter } from "../../base/events";
import { oneOf, toInt, toObject } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { isUnsupportedRequest, XhrError } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import type { WebSocketConnectStatus } from "../../link/SocketCore";
import { preloadScreen } from "../../toolkit/PageStack";
import { sleep } from "../../toolkit/timers";
import { R } from "./R";

interface Search {
  category: string;
  /** The user wants to change whom he searches for. */
  isModify?: boolean;
  areas?: readonly string[];
  preferences?: readonly string[];
}

/** "game.require": the user must first choose whom to search for. */
type SearchAnswer =
  | { is: "started"; wait: number | undefined }
  | { is: "matched"; rid: number }
  | { is: "game.require" | "refused" | "unanswered"; text: string };

/** The last request to start or stop a search. The next one waits for it, so that they arrive in their order. */
let last: Promise<unknown> = Promise.resolve();

function inTurn<Answer>(act: () => Promise<Answer>): Promise<Answer> {
  const answer = last.then(act);
  last = answer.catch(() => {});
  return answer;
}

/** Ends the pause before a lost request to stop is sent again. */
let hurry = new AbortController();

/** Starts a search after all earlier requests. Sends nothing if `life` has ended by then. */
export function tryMatch(
  { category, isModify = false, areas = [], preferences = [] }: Search,
  life?: AbortSignal,
): Promise<SearchAnswer> {
  hurry.abort();
  const form: RequestFields["match/match"] = {
    uid: Session.uid,
    top_category: category,
    sub_category: areas.join(),
    third_category: preferences.join(),
    is_modify: isModify,
    id: -1,
  };
  return inTurn(async () => {
    if (life?.aborted) return { is: "unanswered", text: "" };
    await preloadScreen("/matching"); // from the response on, the page must handle what the service pushes
    const asking = new AbortController();
    let told: SearchAnswer | undefined;
    let isNewLine = false;
    const handleMessage = ({ name, data }: Push) => {
      if (name === "match.succ") told = { is: "matched", rid: toInt(toObject(data).rid) };
      if (name === "match.fail") told = { is: "refused", text: R.string("premade_nobody") };
    };
    const follow = (status: WebSocketConnectStatus) => {
      isNewLine ||= status === "Open";
    };
    eventCenter.addListener("Websocket.Event.Message", handleMessage, asking.signal); // players may be found before the response comes
    eventCenter.addListener("Websocket.Event.Connect", follow, asking.signal);
    let answer: SearchAnswer;
    do {
      isNewLine = false;
      answer = await ask("match/match", { form }).then(started, refused);
    } while (isNewLine && !told && answer.is === "started"); // after a reconnect, asks for a match that may have been missed
    asking.abort();
    return told ?? answer;
  });
}

const started = (data: unknown): SearchAnswer => ({
  is: "started",
  wait: data == null ? undefined : toInt(toObject(data).wait),
});

function refused(error: unknown): SearchAnswer {
  const { code, reply, message } = error instanceof XhrError ? error : new XhrError("Unknown");
  const why = oneOf(matchErrors, reply.error);
  if (why === "matching") return started(reply.data);
  if (why === "game.require") return { is: why, text: message };
  return { is: code === "Api" ? "refused" : "unanswered", text: message };
}

/** Stops a search. Repeats the request until it arrives, or else the next player would be matched with nobody. */
export function stopMatch(category: string) {
  const { uid } = Session;
  const form: RequestFields["match/stop"] = { uid, rid: "", top_category: category };
  hurry.abort();
  hurry = new AbortController();
  const { signal } = hurry;
  const stop = async () => {
    for (let pause = 200; Session.uid === uid; pause = Math.min(2 * pause, 2000)) {
      const isLost = await ask("match/stop", { form }).then(
        () => false,
        (error) => !isUnsupportedRequest(error),
      );
      if (!isLost || signal.aborted) return;
      await sleep(pause, signal).catch(() => {}); // a new search ends this pause, and waits for one more attempt only
    }
  };
  inTurn(stop).catch(reportError);
}

/** Reports the user's state in a room, such as that of his microphone. */
export const reportMatch = (form: RequestFields["match/report"]) => void ask("match/report", { form }).catch(() => {});
