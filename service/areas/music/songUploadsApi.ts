import { randomInt } from "node:crypto";
import type { IncomingMessage } from "node:http";
import { networkInterfaces } from "node:os";
import { stream } from "hono/streaming";
import type { StreamingApi } from "hono/utils/stream";
import type { WebSocket } from "ws";
import deployment from "../../../wire/deployment.json";
import type { SongOffer, SongsOpen, SongVerdict } from "../../../wire/songs";
import page from "../../pages/songUpload.html?raw";
import { readForm } from "../../server/form";
import { httpApp } from "../../server/httpApp";
import { openHost } from "../../server/listen";
import { onJsonMessage, registerSocketPath } from "../../server/sockets";
import { accounts } from "../../world/accounts";
import { setWorldTimeout } from "../../world/clock";

const gone = "手机已经离开上传页面";

/** Between two pieces the line has room for pings, and nothing piles up before a slow phone. */
const piece = 256 << 10;

/** In milliseconds. So long a phone whose line was cut finds its address again. */
const patience = 180_000;
const cut = 1006;

/** One that waits for songs from other devices. Who knows its code may bring some, while its page is open and its login holds. */
class Phone {
  #lastTurn = Promise.resolve();
  #socket: WebSocket | undefined;
  /** Undefined once it has left. */
  #line: Promise<WebSocket | undefined> = Promise.resolve(undefined);
  #come = (_?: WebSocket) => {};
  #callOff = () => {};
  /** Nothing: the line is cut. */
  handleVerdict = (_?: SongVerdict) => {};

  constructor(
    readonly code: string,
    readonly token: string,
  ) {
    this.#await();
  }

  #await() {
    this.#line = new Promise((come) => (this.#come = come));
  }

  connect(socket: WebSocket) {
    const before = this.#socket;
    this.#socket = socket;
    this.#callOff();
    if (before) {
      before.close(4002); // a login has one page for songs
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

  /** Songs come one after the other: whoever waits for his turn keeps his song until then. Gives what ends the turn. */
  async turn(): Promise<() => void> {
    const before = this.#lastTurn;
    let end = () => {};
    this.#lastTurn = new Promise((done) => (end = done));
    await before;
    return end;
  }

  /** Gives the phone's own verdict. `tell` hears which part it has. After a cut the song begins anew. */
  async take(name: string, bytes: Uint8Array, tell: (part: number) => void): Promise<string | null> {
    for (let socket = await this.#line; socket; socket = await this.#line) {
      const refusal = await this.#hand(socket, name, bytes, tell);
      if (refusal !== undefined) return refusal;
    }
    return gone;
  }

  async #hand(socket: WebSocket, name: string, bytes: Uint8Array, tell: (part: number) => void) {
    const { length: size } = bytes;
    socket.send(JSON.stringify({ name, size } satisfies SongOffer));
    for (let at = 0; at < size || !at; at += piece) {
      socket.send(bytes.subarray(at, at + piece));
      const answer = await new Promise<SongVerdict | undefined>((resolve) => (this.handleVerdict = resolve));
      if (!answer || answer.refusal !== undefined) return answer?.refusal;
      tell((at + piece) / size);
    }
    return gone;
  }
}

const phones = new Map<string, Phone>();

/** To be typed by hand: without letters that look like others. */
const newCode = () => Array.from({ length: 6 }, () => "abcdefhjkmnprstuvwxyz2345678"[randomInt(28)]).join("");

/** Where other devices find this service. One that is open to this machine alone is found by its other browsers. */
function originFor({ socket, headers }: IncomingMessage): string {
  if (deployment.userHttps) return `https://${headers.host?.replace(/^api\./, "pc.")}`; // beside the client no other page is shown
  const here = socket.localAddress?.replace(/^::ffff:/, "") ?? "";
  const outside = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .find(({ family, internal, address }) => family === "IPv4" && !internal && !address.startsWith("169.254."));
  const isOpen = openHost === "0.0.0.0" || openHost === "::";
  const host = isOpen && outside && /^(127\.|::1$)/.test(here) ? outside.address : here;
  return `http://${host.includes(":") ? `[${host}]` : host}:${socket.localPort}`;
}

registerSocketPath("api", "/songs", (socket, _, request) => {
  let phone: Phone | undefined;
  const begin = ({ token }: { token: string }) => {
    if (typeof token !== "string" || !accounts.byToken(token)) return socket.close(4001, "请先登录");
    phone = [...phones.values()].find((known) => known.token === token) ?? new Phone(newCode(), token);
    phones.set(phone.code, phone);
    socket.send(JSON.stringify({ address: `${originFor(request)}/upload/${phone.code}` } satisfies SongsOpen));
    phone.connect(socket);
  };
  onJsonMessage<{ token: string } & SongVerdict>(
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
  const hand = async (answer: StreamingApi) => {
    // a blank for each hundredth that the phone has: the page counts them, and to JSON they are nothing
    let told = 0;
    const tell = (part: number) => {
      const more = Math.max(0, Math.floor(part * 100) - told);
      told += more;
      void answer.write(" ".repeat(more));
    };
    const refusal = file ? await phone.take(fields.name ?? "", file, tell) : "没有收到文件";
    await answer.write(JSON.stringify({ success: refusal === null, data: refusal }));
  };
  return stream(c, (answer) => hand(answer).finally(end));
});
