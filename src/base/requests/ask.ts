import type { IdempotentPath } from "../../../wire/once";
import type { ApiPath, Replies, ReplyExtras, ReplyExtrasOf, Untrusted, UntrustedFields } from "../../../wire/replies";
import { System } from "../phone/System";
import { toObject, toText } from "../read";
import { LoginEnded } from "../session/LoginEnded";
import { Session } from "../session/Session";
import { encodeForm, type FormFields } from "./encodeForm";
import type { AskOptions, FormOf, RequestOptions } from "./RequestOptions";
import { Xhr } from "./Xhr";
import { XhrError } from "./XhrError";

/**
 * Fields that identify a response of the service. Without this check, a gateway's error page would count as an empty response.
 */
export const envelopeFields = ["success", "data"];
/** Fields that identify responses which may lack both `success` and `data`. */
const ownMarks: { [At in keyof ReplyExtras]?: keyof ReplyExtras[At] } = {
  "account/money": "money",
  "category/getUploadedVideoNum": "user",
  "home/friendnew": "ok",
};

/** A response with all its fields, not only `data`. */
export type FullReply<At extends ApiPath> = UntrustedFields<ReplyExtrasOf<At>> & { data: Untrusted<Replies[At]> | undefined };

/** Requests that may be sent twice. All others go through `askIdempotent`. */
type FreePath = Exclude<ApiPath, IdempotentPath>;

/** Sends a request and returns the whole response. Rejects if another account has logged in meanwhile. */
export async function askReply<At extends FreePath, InAddress extends keyof FormOf<At> = never>(
  path: At | `${At}/`,
  ...[question]: AskOptions<At, InAddress>
): Promise<FullReply<At>> {
  const { uid } = Session;
  const isOver = () => uid > 0 && Session.uid !== uid;
  try {
    const answer = await send<At>(path, question as RequestOptions);
    if (!isOver()) return answer;
  } catch (cause) {
    throw isOver() && !(cause instanceof LoginEnded) ? new LoginEnded("", { cause }) : cause;
  }
  // the request was executed, but its user had logged out before the response came
  throw new LoginEnded("", { cause: new XhrError("Unknown") });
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
 * Sends a request and returns the response's `data`, unchecked. Rejects with a text for the user; a refusal is an `XhrError`
 * with the whole `reply`.
 */
export const ask = async <At extends FreePath, InAddress extends keyof FormOf<At> = never>(
  path: At | `${At}/`,
  ...question: AskOptions<At, InAddress>
): Promise<Untrusted<Replies[At]> | undefined> => (await askReply<At, InAddress>(path, ...question)).data;

export const requestUrl = (path: ApiPath | `${ApiPath}/`, query: FormFields = {}) =>
  System.domain + path + (Object.keys(query).length ? `?${encodeForm(query)}` : "");
