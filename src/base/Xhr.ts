/*
 * Sends requests with fetch, signed unless a GET opts out, and sorts failures into a fixed set of
 * codes. The public methods build the URL and body, #send adds the token, time limit and decoding,
 * and #parse reads the JSON for getJson and postJson. Both private steps share a record of the
 * token that went with each response, so that a refusal ends the session only if that token is
 * still in use.
 */
import { md5 } from "js-md5";
import { sleep } from "../toolkit/timers";
import { DeviceInfo } from "./DeviceInfo";
import { deployment } from "./deployment";
import { eventCenter } from "./events";
import { platform } from "./platform";
import { R } from "./R";
import { toInt, toMap, toText } from "./read";
import { Session } from "./Session";
import { Constant, Util } from "./System";

declare module "./events" {
  interface EventMap {
    "System.Need.Login": undefined;
  }
}

/**
 * The order matters: XhrError uses a code's position to find its text in xhr_error_type_array, so
 * "Timeout" at index 3 takes the fourth text.
 */
const codes = [
  "Domain",
  "Network",
  "Conn",
  "Timeout",
  "Encoding",
  "Iconv",
  "Json",
  "Forbidden",
  "HttpStatus",
  "Unknown",
  "Api",
] as const;
export type XhrErrorCode = (typeof codes)[number];

/** What went wrong, with the text that the user reads. */
export class XhrError extends Error {
  constructor(
    readonly code: XhrErrorCode,
    message?: string,
  ) {
    super(code === "Api" ? message : R.array("xhr_error_type_array")[codes.indexOf(code)]);
  }

  override toString() {
    return this.message;
  }
}

export interface XhrResponse {
  response?: Response | undefined;
  /**
   * The decoded text from get and post, the parsed JSON from getJson and postJson.
   */
  value?: unknown;
  error?: XhrError | undefined;
}

interface Options {
  charset?: string;
  headers?: Record<string, string>;
  /**
   * If true, get sends the URL as given, without the signed fields.
   */
  notWidthParams?: boolean;
  throwOnError?: boolean;
  /** Seconds, until the whole answer is here. */
  timeout?: number;
  signal?: AbortSignal | undefined;
}

interface JsonOptions extends Pick<Options, "throwOnError" | "signal"> {
  /** Not before 250 ms, so that a waiting sign does not flash. */
  optimize?: boolean;
}

type Form = Record<string, string | number>;

let queryIndex = 0;
/**
 * A copy, so that domains added later do not change the deployment's own list.
 */
const ownDomains = [...deployment.ownDomains];

export function addOwnDomains(domains: string[]) {
  for (const domain of domains) if (!ownDomains.includes(domain)) ownDomains.push(domain);
}

export function isOwnHost(url: string): boolean {
  const host = URL.canParse(url) ? new URL(url).hostname : "";
  // The dot keeps out hosts that merely end in the same letters: for "own.test", "api.own.test"
  // matches and "myown.test" does not.
  return ownDomains.some((domain) => host === domain || host.endsWith(`.${domain}`));
}

/** The token travels encrypted, or does not leave this machine. */
export const mayCarryToken = (url: string) =>
  isOwnHost(url) && (url.startsWith("https:") || /^http:\/\/([^/]+\.)?localhost[:/]/.test(url));

/** Signed over the raw values in sorted order, sent encoded in this one. */
export function signedUrl(url: string, now = Date.now()): string {
  const fields: [string, string][] = [
    ["package", Constant.packageName],
    ["_ipv", Util.isVerify ? "1" : "0"],
    ["_platform", platform],
    ["_index", `${++queryIndex}`],
    ["_model", DeviceInfo.model],
    ["_timestamp", `${Math.floor(now / 1000)}`],
  ];
  // Compares by character code, so the order is the same in every locale: the names with an
  // underscore come first and "package" last. toSorted leaves the sending order alone.
  const sorted = fields.toSorted(([a], [b]) => (a < b ? -1 : 1)).map(([name, value]) => `${name}=${value}`);
  // Added after the sorted list was made, so the signature does not cover itself.
  fields.push(["_sign", md5(sorted.join("&") + deployment.signSalt)]);
  const query = fields.map(([name, value]) => `${name}=${encodeURIComponent(value)}`).join("&");
  return `${url}${url.includes("?") ? "&" : "?"}${query}`;
}

function decode(body: ArrayBuffer, charset: string): string {
  const name = charset.toLowerCase();
  const isGbk = name === "gbk" || name === "gb2312";
  const bytes = new Uint8Array(body);
  if (/^(iso-?8859-1|latin-?1|l1|us-ascii|ascii)$/.test(name)) {
    // the browser reads both as windows-1252, which never fails
    if (name.includes("ascii") && bytes.some((byte) => byte > 127)) throw new XhrError("Encoding");
    // Keeps each byte's number as the character code: 0x80 becomes U+0080, where windows-1252
    // would give the euro sign.
    return Array.from(bytes, (byte) => String.fromCharCode(byte)).join("");
  }
  if (!isGbk && !/^utf-?8$/.test(name)) throw new XhrError("Iconv");
  try {
    // Without fatal, malformed bytes would silently become replacement characters. The TypeError
    // it throws must be caught here, or classify would take it for a failed connection.
    return new TextDecoder(isGbk ? "gbk" : "utf-8", { fatal: true }).decode(body);
  } catch {
    throw new XhrError(isGbk ? "Iconv" : "Encoding");
  }
}

/**
 * The order decides: fetch also fails with a TypeError when the device is offline, so that check
 * has to come before "Conn". The TimeoutError comes from the time limit in #send.
 */
function classify(error: unknown): XhrError {
  if (error instanceof XhrError) return error;
  if (!navigator.onLine) return new XhrError("Network");
  if (error instanceof DOMException && error.name === "TimeoutError") return new XhrError("Timeout");
  return new XhrError(error instanceof TypeError ? "Conn" : "Unknown");
}

/** The one way to the service's HTTP API. An aborted request rejects with the signal's reason, in every mode. */
export class Xhr {
  static get(url: string, options: Options = {}) {
    const signed = signedUrl(url);
    return Xhr.#send(options.notWidthParams ? url : signed, { method: "GET" }, options);
  }

  static post(url: string, form: Form = {}, options: Options = {}) {
    const body = new URLSearchParams(Object.entries(form).map(([name, value]) => [name, `${value}`]));
    return Xhr.#send(signedUrl(url), { method: "POST", body }, options);
  }

  static async getJson(url: string, { optimize, ...options }: JsonOptions = {}): Promise<XhrResponse> {
    const earliest = optimize ? sleep(250, options.signal) : undefined;
    // The wait may reject while the request is still running. This keeps that from being reported
    // as unhandled; the await below still sees the rejection.
    earliest?.catch(() => {});
    const result = Xhr.#parse(await Xhr.get(url, { ...options, headers: Xhr.globalHeaders }), options);
    await earliest;
    return result;
  }

  /** Only the throwing mode tries again: the other one takes every outcome for an answer. */
  static async postJson(
    url: string,
    form: Form = {},
    options: JsonOptions & { delay?: number; tryNum?: number } = {},
  ): Promise<XhrResponse> {
    const { delay = 500, tryNum = 1, optimize, signal } = options;
    // Started once before the loop, so retries do not add another 250 ms.
    const earliest = optimize ? sleep(250, signal) : undefined;
    earliest?.catch(() => {});
    // With tryNum 3 and a delay of 500, failures one and two are each followed by a 500 ms wait,
    // and the third is thrown. Zero or less still means one try. Each try is signed anew, with its
    // own index and time.
    for (let left = Math.max(1, tryNum); ; left--) {
      try {
        const result = Xhr.#parse(await Xhr.post(url, form, { ...options, headers: Xhr.globalHeaders }), options);
        await earliest;
        return result;
      } catch (error) {
        // The reason of an aborted signal is normally no XhrError, so it ends the loop at once.
        if (left === 1 || !(error instanceof XhrError)) throw error;
        await sleep(delay, signal);
      }
    }
  }

  /**
   * Leaves the text unread: the user-status header is not looked at either, so a refusal here does
   * not log the user out.
   */
  static postJsonWithoutParse(url: string, form: Form = {}, options: Pick<Options, "throwOnError" | "signal"> = {}) {
    return Xhr.post(url, form, { ...options, headers: Xhr.globalHeaders });
  }

  static get globalHeaders(): Record<string, string> {
    const agent = Xhr.getAgent();
    return {
      "User-Agent": agent,
      "X-User-Agent": agent, // a browser keeps its own name in the header above
      "User-Tag": encodeURIComponent(DeviceInfo.deviceId),
      "User-Idfa": encodeURIComponent(DeviceInfo.idfa),
      "User-Channel": encodeURIComponent(DeviceInfo.channel),
      "User-Model": encodeURIComponent(DeviceInfo.model),
    };
  }

  /** Printable ASCII only: anything else makes a header that cannot be sent. */
  static getAgent() {
    // If no printable character is left, "Agent" stands in.
    const own = DeviceInfo.userAgent.replace(/[^ -~]/g, "") || "Agent";
    return `${own} / Qz ${platform} V${Constant.appVersion} / Js V1.0.0.0 / Login V${Session.version}`;
  }

  static async #send(url: string, init: RequestInit, options: Options): Promise<XhrResponse> {
    const { charset = "utf-8", timeout = 10, throwOnError, signal } = options;
    const headers = new Headers(options.headers);
    // Read once before sending, because the session may change while the request is under way.
    const token = Session.isLogined && mayCarryToken(url) ? Session.token : undefined;
    if (token !== undefined) headers.set("user-token", token);
    // The same signal also covers reading the body, so a slow download counts towards the limit.
    const limit = AbortSignal.timeout(timeout * 1000);
    let response: Response | undefined;
    try {
      response = await fetch(url, {
        ...init,
        headers,
        credentials: "omit",
        signal: signal ? AbortSignal.any([signal, limit]) : limit,
      });
      if (response.status !== 200) throw new XhrError(response.status === 403 ? "Forbidden" : "HttpStatus");
      // Only a GET lets the content type override the charset option; a POST is decoded with the
      // option, or UTF-8.
      const named = init.method === "GET" ? /utf-8|gbk|gb2312/i.exec(response.headers.get("content-type") ?? "")?.[0] : undefined;
      const value = decode(await response.arrayBuffer(), named ?? charset);
      return { response, value };
    } catch (error) {
      // Comes before classify, so that the caller's own abort is not turned into an XhrError or
      // returned as a result.
      signal?.throwIfAborted();
      const failure = classify(error);
      if (throwOnError) throw failure;
      return { response, error: failure };
    } finally {
      if (response) Xhr.#sentWith.set(response, token);
    }
  }

  /** The token of each request: a late refusal of an old one must not end the new login. */
  static #sentWith = new WeakMap<Response, string | undefined>();

  static #parse({ response, value }: XhrResponse, { throwOnError }: JsonOptions): XhrResponse {
    // Uses the response's final URL, so after a redirect to a foreign host the header is ignored.
    const ended = response && isOwnHost(response.url) ? parseStatus(response.headers.get("user-status")) : undefined;
    if (response && ended?.status === 403) {
      // If a request went out with token A and the user has since logged in with token B, its
      // refusal leaves the new session alone.
      if (Session.isLogined && Session.token === Xhr.#sentWith.get(response)) {
        Session.logout();
        eventCenter.emit("System.Need.Login");
      }
      // Returned even with throwOnError, so callers have to check success themselves; ask turns it
      // into LoginEnded.
      return { response, value: { success: false, msg: toText(ended.msg) } };
    }
    let json: unknown;
    try {
      json = JSON.parse(value as string);
    } catch {
      if (throwOnError) throw new XhrError("Json");
      return { response, error: new XhrError("Json") };
    }
    const { success, msg } = toMap(json);
    // Only an explicit false is a failure; an answer without success passes.
    if (throwOnError && success === false) throw new XhrError("Api", toText(msg));
    return { response, value: json };
  }
}

function parseStatus(header: string | null) {
  try {
    const { status, msg } = toMap(JSON.parse(header ?? "null"));
    // Only a number counts: a quoted "403" becomes 0 and logs nobody out. A header that is not
    // JSON gives undefined.
    return { status: typeof status === "number" ? toInt(status) : 0, msg };
  } catch {
    return undefined;
  }
}
