import { setTimeout as sleep } from "node:timers/promises";
import type { Context } from "hono";
import type { IdempotentPath } from "../../wire/once";
import type { ApiPath, Replies, ReplyExtrasOf } from "../../wire/replies";
import type { RequestFields } from "../../wire/requestSchema";
import { type Account, accounts } from "../world/accounts";
import { transaction } from "../world/kept";
import { presence } from "../world/presence";
import { Refusal } from "../world/Refusal";
import { createFairDelay } from "./createFairDelay";
import { deduplicateRequest } from "./deduplicateRequest";
import { readForm } from "./form";
import { clientAddressOf, httpApp, originOf } from "./httpApp";
import { createIdempotencyGuard } from "./once";
import { parseRequestFields } from "./parseRequestFields";
import { isSigned } from "./signature";
import { waitForTurn } from "./waitForTurn";

type FormOf<At> = At extends keyof RequestFields ? RequestFields[At] : object;

/** A request to the HTTP API, as its handler gets it. */
export interface ApiRequest<Me = Account, At = unknown> {
  /** The account that is logged in. */
  me: Me;
  /** All fields, of the form and the query. */
  form: FormOf<At>;
  files: Record<string, Uint8Array<ArrayBuffer>>;
  /** The device's id, as the client sends it. */
  device: string;
  /** "ios" or "android". */
  platform: string;
  /** The client's network address. */
  address: string;
  /** The origin to which the request was sent, as `originOf` returns it. */
  origin: string;
  /**
   * Runs an action that costs something. If the client lost the response and sends the request again, the action is not
   * repeated.
   */
  once: At extends IdempotentPath ? <Result>(act: () => Result) => Result : undefined;
}

/** A response with fields beside `data`. */
export class ReplyWithExtras<Data = unknown, Side extends object = object> {
  constructor(
    readonly data: Data,
    readonly beside: Side,
  ) {}
}

type Given<At extends ApiPath> = Replies[At] | ReplyWithExtras<Replies[At], ReplyExtrasOf<At>>;
type Answer<Me, At extends ApiPath> = (asked: ApiRequest<Me, At>) => Given<At> | Promise<Given<At>>;

function whyNobody(token = "") {
  if (!token) return "请先登录";
  return accounts.hasMoved(token) ? "你在其它设备已经登录，此设备已下线" : "登录已失效，请重新登录";
}

const restFor = createFairDelay(10_000);

/** Slows down users who send more than 20 requests a second for long, since each may change what a whole room must draw again. */
async function rest(me: Account) {
  const ms = restFor(me, 50);
  if (ms > 10_000) throw new Refusal("操作太频繁了，请稍后再试");
  if (ms) await sleep(ms);
}

function answerAt<Me, At extends ApiPath>(path: At, guests: boolean, answer: Answer<Me, At>) {
  httpApp.on(["GET", "POST"], [`/${path}`, `/${path}/`], async (c) => {
    const { searchParams } = new URL(c.req.url);
    const query = Object.fromEntries(searchParams);
    if (!isSigned(query)) return c.json({ success: false, msg: "签名错误" });

    const token = c.req.header("user-token");
    const me = accounts.byToken(token);
    if (me) presence.see(me.uid);
    else if (token || !guests) {
      const msg = whyNobody(token);
      c.header("user-status", ascii({ status: 403, msg }));
      if (!guests) return c.json({ success: false, msg });
    }

    const asking = me ?? clientAddressOf(c);
    const { fields: form, files } = c.req.method === "POST" ? await readForm(c.req.raw, asking) : { fields: {}, files: {} };
    await waitForTurn(asking);
    if (me) await rest(me);
    const device = c.req.header("user-tag") ?? "";
    const { once, checked } = createIdempotencyGuard(me?.uid ?? 0, path, form.once);
    const asker = {
      me: me as Me,
      files,
      device,
      platform: query._platform ?? "",
      address: clientAddressOf(c),
      origin: originOf(c),
      once: once as ApiRequest<Me, At>["once"],
    };
    const give = () => answer({ ...asker, form: parseRequestFields(path, { ...query, ...form }) as FormOf<At> });
    const act = () => answerOf(() => checked(give), path);
    const sent = [c.req.url, device, token, c.req.header("content-length"), form];
    return c.body(await (c.req.method === "GET" ? act() : deduplicateRequest(sent, act)), 200, json);
  });
}

const json = { "content-type": "application/json" };

/** Private fields of an account, and the requests that may return them. Others must never return a whole account. */
const ownFacts = /"(mobile|safeMobile|idcard|cash|paid)":/;
const ofOneself: (ApiPath | undefined)[] = ["account/setinfo", "account/safelogin", "category/index"];

/** Encodes a response as bytes, because Node.js would check each character of a string once more. */
function written(value: object, path?: ApiPath) {
  const text = JSON.stringify(value);
  if (ownFacts.test(text) && !ofOneself.includes(path)) throw new Error(`${path} would send private fields of an account`);
  return Buffer.from(text);
}

/** Runs a handler and wraps its result in the response format that every client reads. */
async function answerOf(answer: () => unknown, path?: ApiPath): Promise<Buffer<ArrayBuffer>> {
  try {
    const given = await transaction(answer);
    const { data, beside } = given instanceof ReplyWithExtras ? given : { data: given, beside: {} };
    return written({ success: true, msg: "", data: data ?? null, ...beside }, path);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return written({ success: false, msg: error.message, ...error.beside });
  }
}

export const sendReply = async (c: Context, answer: () => unknown) => c.body(await answerOf(answer), 200, json);

/** Handles a path for logged-in users. The result of `answer` is the `data` of the response. */
export const api = <At extends ApiPath>(path: At, answer: Answer<Account, At>) => answerAt(path, false, answer);

/** Handles a path for everybody; `me` is undefined for guests. */
export const publicApi = <At extends ApiPath>(path: At, answer: Answer<Account | undefined, At>) => answerAt(path, true, answer);

/** JSON for a header, which may contain only ASCII. */
const ascii = (value: object) =>
  JSON.stringify(value).replace(/[^ -~]/g, (char) => `\\u${char.charCodeAt(0).toString(16).padStart(4, "0")}`);
