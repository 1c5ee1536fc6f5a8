import { randomInt } from "node:crypto";
import type { IncomingMessage } from "node:http";
import { networkInterfaces } from "node:os";
import { stream } from "hono/streaming";
import type { StreamingApi } from "hono/utils/stream";
import type { WebSocket } from "ws";
import deployment from "../../../wire/deployment.json";
import type { SongOffer, SongPieceResponse, SongServerAddress } from "../../../wire/songs";
import page from "../../pages/songUpload.html?raw";
import { readForm } from "../../server/form";
import { httpApp } from "../../server/httpApp";
import { listenAddress } from "../../server/listen";
import { onJsonMessage, registerSocketPath } from "../../server/sockets";
import { accounts } from "../../world/accounts";
import { setWorldTimeout } from "../../world/clock";

const gone = "手机已经离开上传页面";

/** The size of the chunks in which a song is sent, in bytes. Small, to let pings through and spare slow phones. */
const chunkSize = 256 << 10;

/** How long a phone's address for uploads stays valid after a lost connection, in milliseconds. */
const patience = 180_000;
const cut = 1006;

/** A phone that waits for songs from other devices. They need its code, and its page and login must still be open. */
class Phone {
  #lastTurn = Promise.resolve();
  #socket: WebSocket | undefined;
  /** Resolves to the phone's connection, if necessary after a reconnect. Undefined once the phone has left. */
  #connection: Promise<WebSocket | undefined> = Promise.resolve(undefined);
  #come = (_?: WebSocket) => {};
  #callOff = () => {};
  /** Called with the phone's response to a chunk, or without one if the connection is lost. */
  handleVerdict = (_?: SongPieceResponse) => {};

  constructor(
    readonly code: string,
    readonly token: string,
  ) {
    this.#await();
  }

  #await() {
    this.#connection = new Promise((come) => (this.#come = come));
  }

  connect(socket: WebSocket) {
    const before = this.#socket;
    this.#socket = socket;
    this.#callOff();
    if (before) {
      before.close(4002); // closes the earlier connection, as each login has only one page for songs
      this.#await();
      this.handleVerdict();
    }
    this.#come(socket);
    socket.on("close", (code) => this.#socket === socket && this.#lose(code));
  }

  #lose(code: number) {
    this.#socket = undefined;
    this.#await();
    this.handleVerdict();
    if (code !== cut) return this.#leave();
    this.#callOff = setWorldTimeout(patience, () => this.#leave());
  }

  #leave() {
    phones.delete(this.code);
    this.#come();
  }

  /**
   * Waits until earlier songs have been sent, so that only one is in memory. Returns a function that lets the next one start.
   */
  async turn(): Promise<() => void> {
    const before = this.#lastTurn;
    let end = () => {};
    this.#lastTurn = new Promise((done) => (end = done));
    await before;
    return end;
  }

  /**
   * Sends a song and returns the phone's refusal or null. `tell` gets the fraction that has arrived. Starts again after a
   * reconnect.
   */
  async take(name: string, bytes: Uint8Array, tell: (part: number) => void): Promise<string | null> {
    for (let socket = await this.#connection; socket; socket = await this.#connection) {
      const refusal = await this.#hand(socket, name, bytes, tell);
      if (refusal !== undefined) return refusal;
    }
    return gone;
  }

  async #hand(socket: WebSocket, name: string, bytes: Uint8Array, tell: (part: number) => void) {
    const { length: size } = bytes;
    socket.send(JSON.stringify({ name, size } satisfies SongOffer));
    for (let at = 0; at < size || !at; at += chunkSize) {
      socket.send(bytes.subarray(at, at + chunkSize));
      const verdict = await new Promise<SongPieceResponse | undefined>((resolve) => (this.handleVerdict = resolve));
      if (!verdict || verdict.refusal !== undefined) return verdict?.refusal;
      tell((at + chunkSize) / size);
    }
    return gone;
  }
}

const phones = new Map<string, Phone>();

/** A code to type by hand, without letters that look like others. */
const newCode = () => Array.from({ length: 6 }, () => "abcdefhjkmnprstuvwxyz2345678"[randomInt(28)]).join("");

/** The address of this service for other devices. If it only listens locally, it is one for other browsers on this machine. */
function originFor({ socket, headers }: IncomingMessage): string {
  if (deployment.userHttps) return `https://${headers.host?.replace(/^api\./, "pc.")}`; // the client's host serves no other page
  const here = socket.localAddress?.replace(/^::ffff:/, "") ?? "";
  const outside = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .find(({ family, internal, address }) => family === "IPv4" && !internal && !address.startsWith("169.254."));
  const isOpen = listenAddress === "0.0.0.0" || listenAddress === "::";
  const host = isOpen && outside && /^(127\.|::1$)/.test(here) ? outside.address : here;
  return `http://${host.includes(":") ? `[${host}]` : host}:${socket.localPort}`;
}

registerSocketPath("api", "/songs", (socket, _, request) => {
  let phone: Phone | undefined;
  const begin = ({ token }: { token: string }) => {
    if (typeof token !== "string" || !accounts.byToken(token)) return socket.close(4001, "请先登录");
    phone = [...phones.values()].find((known) => known.token === token) ?? new Phone(newCode(), token);
    phones.set(phone.code, phone);
    socket.send(JSON.stringify({ address: `${originFor(request)}/upload/${phone.code}` } satisfies SongServerAddress));
    phone.connect(socket);
  };
  onJsonMessage<{ token: string } & SongPieceResponse>(
    socket,
    () => accounts.byToken(phone?.token),
    (told) => (phone ? phone.handleVerdict(told) : begin(told)),
  );
});

function phoneAt(code = "") {
  const phone = phones.get(code);
  return phone && accounts.byToken(phone.token) ? phone : undefined;
}

const places = ["", "/pc."].map((host) => `${host}/upload/:code{\\w{6}}`);
const closed = "这个地址已经失效，请在手机上重新打开上传页面";

httpApp.on("GET", places, (c) => (phoneAt(c.req.param("code")) ? c.html(page) : c.text(closed, 404)));

httpApp.on("POST", places, async (c) => {
  const phone = phoneAt(c.req.param("code"));
  if (!phone) return c.json({ success: false, data: closed }, 404);
  const end = await phone.turn();
  const { fields, files } = await readForm(c.req.raw, phone).catch((error) => {
    end();
    throw error;
  });
  const { file } = files;
  c.header("content-type", "application/json");
  const hand = async (response: StreamingApi) => {
    // Sends a space for each percent that has arrived. The page counts them, and JSON ignores them.
    let told = 0;
    const tell = (part: number) => {
      const more = Math.max(0, Math.floor(part * 100) - told);
      told += more;
      void response.write(" ".repeat(more));
    };
    const refusal = file ? await phone.take(fields.name ?? "", file, tell) : "没有收到文件";
    await response.write(JSON.stringify({ success: refusal === null, data: refusal }));
  };
  return stream(c, (response) => hand(response).finally(end));
});
