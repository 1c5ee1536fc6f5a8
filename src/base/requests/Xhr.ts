import { anySignal } from "../../toolkit/anySignal";
import { sleep } from "../../toolkit/timers";
import { Constant } from "../phone/Constant";
import { DeviceInfo } from "../phone/DeviceInfo";
import { platform } from "../phone/platform";
import { fromJson, toObject, toText } from "../read";
import { Session } from "../session/Session";
import { decodeBody } from "./decodeBody";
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
  /** The encoding of responses that do not name one. */
  charset?: string;
  headers?: Record<string, string>;
  /** Sends the URL as it is, without the signed parameters. */
  notWidthParams?: boolean;
  throwOnError?: boolean;
  /** The timeout for the whole response, in seconds. */
  timeout?: number | undefined;
  signal?: AbortSignal | undefined;
  /** Lets the request finish even if the page closes. */
  keepalive?: boolean;
}

interface JsonOptions extends Pick<Options, "throwOnError" | "signal" | "timeout"> {
  /** Holds a quick response back for 250 ms, so that a loading sign does not flicker. */
  optimize?: boolean;
  /** Puts "#" before keys that are numbers, which keeps the order of their maps. */
  inOrder?: boolean;
  /** Fields of the service's responses. A response without any of them comes from another server. */
  marks?: readonly string[];
}

/** Whether a response is a redirect. Browsers hide its target, and set the status 0. */
const isRedirect = ({ ok, status }: Response) => !ok && status < 400;

/** Finds the error code. `Conn` is an unknown host or a silent server, as `fetch` does not tell which. */
function classify(error: unknown): XhrError {
  if (error instanceof XhrError) return error;
  if (globalThis.navigator?.onLine === false) return new XhrError("Network");
  if (error instanceof DOMException && error.name === "TimeoutError") return new XhrError("Timeout");
  return new XhrError(error instanceof TypeError ? "Conn" : "Unknown");
}

/** Waits for the shortest duration of a request with `optimize`. Ignores an abort, which the request itself reports. */
function minWait(signal: AbortSignal | undefined) {
  const end = sleep(250, signal);
  end.catch(() => {});
  return end;
}

/** Sends all requests to the service's HTTP API. An aborted one always rejects with the signal's reason. */
export class Xhr {
  static get(url: string, options: Options = {}) {
    const signed = signedUrl(url); // called for each request, signed or not, because it counts them
    return Xhr.#send(options.notWidthParams ? url : signed, { method: "GET" }, options);
  }

  static post(url: string, form: FormFields = {}, options: Options = {}) {
    return Xhr.#send(signedUrl(url), { method: "POST", body: encodeForm(form) }, options);
  }

  static async getJson(url: string, { optimize, ...options }: JsonOptions = {}): Promise<XhrResponse> {
    const earliest = optimize ? minWait(options.signal) : undefined;
    const result = Xhr.#parse(await Xhr.get(url, { ...options, headers: Xhr.globalHeaders }), options);
    await earliest;
    return result;
  }

  /** Posts a form. Tries again only with `throwOnError`, because failures are otherwise returned as responses. */
  static async postJson(
    url: string,
    form: FormFields = {},
    options: JsonOptions & { delay?: number; tryNum?: number } = {},
  ): Promise<XhrResponse> {
    const { delay = 500, tryNum = 1, optimize, signal } = options;
    const { token } = Session;
    const earliest = optimize ? minWait(signal) : undefined;
    for (let left = Math.max(1, tryNum); ; left--) {
      try {
        const result = Xhr.#parse(await Xhr.post(url, form, { ...options, headers: Xhr.globalHeaders }), options);
        await earliest;
        return result;
      } catch (error) {
        if (left === 1 || !(error instanceof XhrError)) throw error;
        await sleep(delay, signal);
        if (Session.token !== token) throw error; // the request belongs to the earlier account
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
      "X-User-Agent": agent, // browsers replace the header above by their own
      "User-Tag": encodeURIComponent(DeviceInfo.deviceId),
      "User-Idfa": encodeURIComponent(DeviceInfo.idfa),
      "User-Channel": encodeURIComponent(DeviceInfo.channel),
      "User-Model": encodeURIComponent(DeviceInfo.model),
    };
  }

  /** The user agent, in printable ASCII only, as headers allow nothing else. */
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
        credentials: "same-origin", // "omit" would open additional connections
        signal: signal ? anySignal(signal, limit) : limit,
      } as const;
      response = await fetch(url, { ...request, redirect: token === undefined ? "follow" : "manual" });
      if (token !== undefined && init.method === "GET" && isRedirect(response))
        response = await fetch(url, { ...request, mode: "same-origin" }); // never to another host, which could read the token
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

  /** The token that was sent with the request, by response. */
  static #sentWith = new WeakMap<Response, string | undefined>();

  static #parse({ response, value, error: failure }: XhrResponse, options: JsonOptions): XhrResponse {
    const { throwOnError, inOrder, marks } = options;
    const ended = response && handleUserStatus(response.url, response.headers.get("user-status"), Xhr.#sentWith.get(response));
    if (ended !== undefined) return { response, value: { success: false, msg: ended } };
    const text = toText(value);
    const json = fromJson(inOrder ? text.replace(/"(\d+)"(?=\s*:)/g, '"#$1"') : text);
    const reply = toObject(json);
    // some responses give the reason in `message`
    if (throwOnError && reply.success === false) throw new XhrError("Api", toText(reply.msg) || toText(reply.message), reply);
    const isForeign = marks?.every((name) => reply[name] == null);
    if (json !== undefined && !isForeign) return { response, value: json };
    const error = failure ?? new XhrError("Json");
    if (throwOnError) throw error;
    return { response, error };
  }
}
