import type { OncePath } from "../../../wire/once";
import type { Beside, BesideOf, Fields, Path, Replies, Sent } from "../../../wire/replies";
import { System } from "../phone/System";
import { toMap, toText } from "../read";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import type { Asking, FormOf, Question } from "./Question";
import { type Form, written } from "./written";
import { Xhr } from "./Xhr";
import { XhrError } from "./XhrError";

/** What tells that an answer is the service's: a gateway says with the same status that it is busy, and would pass for an empty one. */
export const marks = ["success", "data"];
/** Answers that may come without both, and what is read there. */
const ownMarks: { [At in keyof Beside]?: keyof Beside[At] } = {
  "account/money": "money",
  "category/getUploadedVideoNum": "user",
  "home/friendnew": "ok",
};

/** An answer with all that stands in it. */
export type Whole<At extends Path> = Fields<BesideOf<At>> & { data: Sent<Replies[At]> | undefined };

/** What may be asked for again: all else goes through `askOnce`. */
type FreePath = Exclude<Path, OncePath>;

/** For answers that say more than their `data`. What one account asked is not answered to the next one on this phone. */
export async function askWhole<At extends FreePath, InAddress extends keyof FormOf<At> = never>(
  path: At | `${At}/`,
  ...[question]: Asking<At, InAddress>
): Promise<Whole<At>> {
  const { uid } = Session;
  const isOver = () => uid > 0 && Session.uid !== uid;
  try {
    const answer = await send<At>(path, question as Question);
    if (!isOver()) return answer;
  } catch (cause) {
    throw isOver() && !(cause instanceof LoginEnded) ? new LoginEnded("", { cause }) : cause;
  }
  throw new LoginEnded("", { cause: new XhrError("Unknown") }); // it was done, but nobody who wanted it has read so
}

async function send<At extends Path>(
  path: At | `${At}/`,
  { form, query, signal, tries = 1, seconds, optimize = false, inOrder = false }: Question = {},
): Promise<Whole<At>> {
  const url = addressOf(path, query);
  const own = ownMarks[path.replace(/\/$/, "") as keyof Beside] ?? [];
  const options = { throwOnError: true, signal, optimize, inOrder, timeout: seconds, marks: marks.concat(own) };
  const { value } = form ? await Xhr.postJson(url, form, { ...options, tryNum: tries }) : await Xhr.getJson(url, options);
  const reply = toMap(value);
  if (reply.success === false) throw new LoginEnded(toText(reply.msg));
  return reply as Whole<At>;
}

/**
 * The `data` of the service's answer. Throws an error with the text to show, and never on a list's behalf: read leniently.
 * A refusal's error, an `XhrError`, has the whole `reply`.
 */
export const ask = async <At extends FreePath, InAddress extends keyof FormOf<At> = never>(
  path: At | `${At}/`,
  ...question: Asking<At, InAddress>
): Promise<Sent<Replies[At]> | undefined> => (await askWhole<At, InAddress>(path, ...question)).data;

export const addressOf = (path: Path | `${Path}/`, query: Form = {}) =>
  System.domain + path + (Object.keys(query).length ? `?${written(query)}` : "");
