import type { OncePath } from "../../../wire/once";
import type { ApiPath, Replies, ReplyExtras, ReplyExtrasOf, Untrusted, UntrustedFields } from "../../../wire/replies";
import { System } from "../phone/System";
import { toObject, toText } from "../read";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import { encodeForm, type FormFields } from "./encodeForm";
import type { Asking, FormOf, RequestOptions } from "./RequestOptions";
import { Xhr } from "./Xhr";
import { XhrError } from "./XhrError";

/** What tells that an answer is the service's: a gateway says with the same status that it is busy, and would pass for an empty one. */
export const envelopeFields = ["success", "data"];
/** Answers that may come without both, and what is read there. */
const ownMarks: { [At in keyof ReplyExtras]?: keyof ReplyExtras[At] } = {
  "account/money": "money",
  "category/getUploadedVideoNum": "user",
  "home/friendnew": "ok",
};

/** An answer with all that stands in it. */
export type FullReply<At extends ApiPath> = UntrustedFields<ReplyExtrasOf<At>> & { data: Untrusted<Replies[At]> | undefined };

/** What may be asked for again: all else goes through `askIdempotent`. */
type FreePath = Exclude<ApiPath, OncePath>;

/** For answers that say more than their `data`. What one account asked is not answered to the next one on this phone. */
export async function askReply<At extends FreePath, InAddress extends keyof FormOf<At> = never>(
  path: At | `${At}/`,
  ...[question]: Asking<At, InAddress>
): Promise<FullReply<At>> {
  const { uid } = Session;
  const isOver = () => uid > 0 && Session.uid !== uid;
  try {
    const answer = await send<At>(path, question as RequestOptions);
    if (!isOver()) return answer;
  } catch (cause) {
    throw isOver() && !(cause instanceof LoginEnded) ? new LoginEnded("", { cause }) : cause;
  }
  throw new LoginEnded("", { cause: new XhrError("Unknown") }); // it was done, but nobody who wanted it has read so
}

async function send<At extends ApiPath>(
  path: At | `${At}/`,
  { form, query, signal, tries = 1, seconds, optimize = false, inOrder = false }: RequestOptions = {},
): Promise<FullReply<At>> {
  const url = requestUrl(path, query);
  const own = ownMarks[path.replace(/\/$/, "") as keyof ReplyExtras] ?? [];
  const options = { throwOnError: true, signal, optimize, inOrder, timeout: seconds, marks: envelopeFields.concat(own) };
  const { value } = form ? await Xhr.postJson(url, form, { ...options, tryNum: tries }) : await Xhr.getJson(url, options);
  const reply = toObject(value);
  if (reply.success === false) throw new LoginEnded(toText(reply.msg));
  return reply as FullReply<At>;
}

/**
 * The `data` of the service's answer. Throws an error with the text to show, and never on a list's behalf: read leniently.
 * A refusal's error, an `XhrError`, has the whole `reply`.
 */
export const ask = async <At extends FreePath, InAddress extends keyof FormOf<At> = never>(
  path: At | `${At}/`,
  ...question: Asking<At, InAddress>
): Promise<Untrusted<Replies[At]> | undefined> => (await askReply<At, InAddress>(path, ...question)).data;

export const requestUrl = (path: ApiPath | `${ApiPath}/`, query: FormFields = {}) =>
  System.domain + path + (Object.keys(query).length ? `?${encodeForm(query)}` : "");
