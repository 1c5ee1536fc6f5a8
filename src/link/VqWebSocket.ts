import type { Push } from "../../wire/pushes";
import { eventCenter } from "../base/events";
import { Config } from "../base/phone/Config";
import { Constant } from "../base/phone/Constant";
import { System } from "../base/phone/System";
import { toInt, toText } from "../base/read";
import { Session } from "../base/session/Session";
import { SocketCore, type WebSocketConnectStatus } from "./SocketCore";

declare module "../base/events" {
  interface EventMap {
    "Websocket.Event.Connect": WebSocketConnectStatus;
    /** A message that the service has pushed to this account. */
    "Websocket.Event.Message": Push;
  }
}

/** The app's own websocket, open while the user is logged in, whether he is in a room or not. */
export class VqWebSocket {
  static #instance: VqWebSocket | undefined;
  static get instance() {
    VqWebSocket.#instance ??= new VqWebSocket(new AbortController().signal);
    return VqWebSocket.#instance;
  }

  readonly #core: SocketCore;

  constructor(life: AbortSignal) {
    this.#core = new SocketCore(
      {
        address: VqWebSocket.#address,
        retryAfter: () => (navigator.onLine ? 500 : 30_000),
        handleFrame: (frame) => this.#handleFrame(frame),
        changed: (status) => eventCenter.emit("Websocket.Event.Connect", status),
        patience: 15_000,
      },
      life,
    );
    eventCenter.addListener("event.login", () => this.#core.open(), life);
    eventCenter.addListener("event.logout", () => this.#core.close(), life);
  }

  /** Connects at the start of the app, once all listeners are registered. */
  open() {
    this.#core.open();
  }

  /** Sends a request and resolves with the whole response. Its `name` is "ok" if the service agreed. */
  send(op: string, data?: object): Promise<unknown> {
    return this.#core.send(op, data);
  }

  static #address() {
    const token = Config.get("game_login_token", "");
    if (!Session.isLogined || !token) return undefined;
    const query = `token=${encodeURIComponent(token)}&uid=${Session.uid}&version=${Constant.appVersion}`;
    return `${System.webSocketKeepDomain}?${query}`;
  }

  #handleFrame(frame: Record<string, unknown>) {
    const waiter = this.#core.take(toInt(frame._index));
    if (waiter) waiter.resolve(frame);
    else if ("name" in frame) {
      const push = { name: toText(frame.name), data: frame.data };
      eventCenter.emit("Websocket.Event.Message", push as Push); // safe to cast, as unknown messages have no listeners
    }
  }
}
