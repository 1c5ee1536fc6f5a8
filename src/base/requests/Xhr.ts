import { anySignal } from "../../toolkit/signals";
import { sleep } from "../../toolkit/timers";
import { Constant } from "../phone/Constant";
import { DeviceInfo } from "../phone/DeviceInfo";
import { platform } from "../phone/platform";
import { fromJson, toObject, toText } from "../read";
import { Session } from "../session/Session";
import { decodeBody } from "./charset";
import { encodeForm, type FormFields } from "./encodeForm";
import { signedUrl } from "./signedUrl";
import { handleUserStatus, sessionTokenFor } from "./token";
import { XhrError } from "./XhrError";

export interface XhrResponse {
  response?: Response | undefined;
  value?: unknown;
  error?: XhrError | undefined;
}

interface Options {
  /** For answers that do not name their own. */
  charset?: string;
  headers?: Record<string, string>;
  /** Sends the address as it is, unsigned. */
  notWidthParams?: boolean;
  throwOnError?: boolean;
  /** Seconds, until the whole answer is here. */
  timeout?: number | undefined;
  signal?: AbortSignal | undefined;
  /** Arrives even if the page closes meanwhile. */
  keepalive?: boolean;
}

interface JsonOptions extends Pick<Options, "throwOnError" | "signal" | "timeout"> {
  /** Not before 250 ms, so that a waiting sign does not flash. */
  optimize?: boolean;
  /** Keys that are numbers come with a "#" before them, which keeps their maps in order. */
  inOrder?: boolean;
  /** An answer without any of these fields is not the service's. */
  marks?: readonly string[];
}

/** Browsers hide where one leads, and give it the status 0. */
const isRedirect = ({ ok, status }: Response) => !ok && status < 400;

/** `fetch` does not tell a name that nobody knows from a server that does not answer: both are `Conn`. */
function classify(error: unknown): XhrError {
  if (error instanceof XhrError) return error;
  if (globalThis.navigator?.onLine === false) return new XhrError("Network");
  if (error instanceof DOMException && error.name === "TimeoutError") return new XhrError("Timeout");
  return new XhrError(error instanceof TypeError ? "Conn" : "Unknown");
}

/** What `optimize` asks for. Whoever gives up meanwhile hears it from the request. */
function leastWait(signal: AbortSignal | undefined) {
  const end = sleep(250, signal);
  end.catch(() => {});
  return end;
}

/** The one way to the service's HTTP API. An aborted request rejects with the signal's reason, in every mode. */
export class Xhr {
  static get(url: string, options: Options = {}) {
    const signed = signedUrl(url); // counts each request, signed or not
    return Xhr.#send(options.notWidthParams ? url : signed, { method: "GET" }, options);
  }

  static post(url: string, form: FormFields = {}, options: Options = {}) {
    return Xhr.#send(signedUrl(url), { method: "POST", body: encodeForm(form) }, options);
  }

  static async getJson(url: string, { optimize, ...options }: JsonOptions = {}): Promise<XhrResponse> {
    const earliest = optimize ? leastWait(options.signal) : undefined;
    const result = Xhr.#parse(await Xhr.get(url, { ...options, headers: Xhr.globalHeaders }), options);
    await earliest;
    return result;
  }

  /** Only the throwing mode tries again: the other one takes every outcome for an answer. */
  static async postJson(
    url: string,
    form: FormFields = {},
    options: JsonOptions & { delay?: number; tryNum?: number } = {},
  ): Promise<XhrResponse> {
    const { delay = 500, tryNum = 1, optimize, signal } = options;
    const { token } = Session;
    const earliest = optimize ? leastWait(signal) : undefined;
    for (let left = Math.max(1, tryNum); ; left--) {
      try {
        const result = Xhr.#parse(await Xhr.post(url, form, { ...options, headers: Xhr.globalHeaders }), options);
        await earliest;
        return result;
      } catch (error) {
        if (left === 1 || !(error instanceof XhrError)) throw error;
        await sleep(delay, signal);
        if (Session.token !== token) throw error; // the next account never asked for it
      }
    }
  }

  static postJsonWithoutParse(url: string, form: FormFields = {}, options: Pick<Options, "throwOnError" | "signal"> = {}) {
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
  static getAgent(own = DeviceInfo.userAgent.replace(/[^ -~]/g, "") || "Agent") {
    return `${own} / Qz ${platform} V${Constant.appVersion} / Js V1.0.0.0 / Login V${Session.version}`;
  }

  static async #send(url: string, init: RequestInit, options: Options): Promise<XhrResponse> {
    const { charset = "utf-8", timeout = 10, throwOnError, signal, keepalive = false } = options;
    const headers = new Headers(options.headers);
    const token = sessionTokenFor(url);
    if (token !== undefined && !headers.get("user-token")) headers.set("user-token", token);
    const limit = AbortSignal.timeout(timeout * 1000);
    let response: Response | undefined;
    try {
      const request = {
        ...init,
        headers,
        keepalive,
        credentials: "same-origin", // "omit" would cost connections of its own
        signal: signal ? anySignal(signal, limit) : limit,
      } as const;
      response = await fetch(url, { ...request, redirect: token === undefined ? "follow" : "manual" });
      if (token !== undefined && init.method === "GET" && isRedirect(response))
        response = await fetch(url, { ...request, mode: "same-origin" }); // which leaves its host for none that could read the token
      Xhr.#sentWith.set(response, token);
      const { status } = response;
      if (status !== 200) throw new XhrError(status === 403 ? "Forbidden" : "HttpStatus", undefined, { status });
      const type = init.method === "GET" ? response.headers.get("content-type") : null;
      const read = decodeBody(await response.arrayBuffer(), /utf-8|gbk|gb2312/i.exec(type ?? "")?.[0] ?? charset);
      if ("failure" in read) throw new XhrError(read.failure);
      return { response, value: read.text };
    } catch (error) {
      signal?.throwIfAborted();
      const failure = classify(error);
      if (throwOnError) throw failure;
      return { response, error: failure };
    }
  }

  /** The token of each request. */
  static #sentWith = new WeakMap<Response, string | undefined>();

  static #parse({ response, value, error: failure }: XhrResponse, options: JsonOptions): XhrResponse {
    const { throwOnError, inOrder, marks } = options;
    const ended = response && handleUserStatus(response.url, response.headers.get("user-status"), Xhr.#sentWith.get(response));
    if (ended !== undefined) return { response, value: { success: false, msg: ended } };
    const text = toText(value);
    const json = fromJson(inOrder ? text.replace(/"(\d+)"(?=\s*:)/g, '"#$1"') : text);
    const reply = toObject(json);
    // some answers name the reason otherwise
    if (throwOnError && reply.success === false) throw new XhrError("Api", toText(reply.msg) || toText(reply.message), reply);
    const isForeign = marks?.every((name) => reply[name] == null);
    if (json !== undefined && !isForeign) return { response, value: json };
    const error = failure ?? new XhrError("Json");
    if (throwOnError) throw error;
    return { response, error };
  }
}
