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
import { http } from "../../server/http";
import { openHost } from "../../server/listen";
import { onSocket, onWords } from "../../server/sockets";
import { accounts } from "../../world/accounts";

const gone = "手机已经离开上传页面";

/** Between two pieces the line has room for pings, and nothing piles up before a slow phone. */
const piece = 256 << 10;

/** One that waits for songs from other devices. Who knows its code may bring some, while its page is open and its login holds. */
class Phone {
  #lastTurn = Promise.resolve();
  hear = (_: SongVerdict) => {};

  constructor(
    readonly socket: WebSocket,
    readonly token: string,
  ) {
    socket.on("close", () => this.hear({ refusal: gone }));
  }

  /** Songs come one after the other: whoever waits for his turn keeps his song until then. Gives what ends the turn. */
  async turn(): Promise<() => void> {
    const before = this.#lastTurn;
    let end = () => {};
    this.#lastTurn = new Promise((done) => (end = done));
    await before;
    return end;
  }

  /** Gives the phone's own verdict. `tell` hears which part it has. */
  async take(name: string, bytes: Uint8Array, tell: (part: number) => void): Promise<string | null> {
    const { length: size } = bytes;
    for (let at = 0; at < size || !at; at += piece) {
      if (this.socket.readyState !== this.socket.OPEN) return gone;
      if (!at) this.socket.send(JSON.stringify({ name, size } satisfies SongOffer));
      this.socket.send(bytes.subarray(at, at + piece));
      const { refusal } = await new Promise<SongVerdict>((answer) => (this.hear = answer));
      if (refusal !== undefined) return refusal;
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

onSocket("api", "/songs", (socket, _, request) => {
  let phone: Phone | undefined;
  const begin = ({ token }: { token: string }) => {
    if (typeof token !== "string" || !accounts.byToken(token)) return socket.close(4001, "请先登录");
    for (const other of phones.values()) if (other.token === token) other.socket.close(); // a login has one page for songs
    const code = newCode();
    phone = new Phone(socket, token);
    phones.set(code, phone);
    socket.on("close", () => phones.delete(code));
    socket.send(JSON.stringify({ address: `${originFor(request)}/upload/${code}` } satisfies SongsOpen));
  };
  onWords<{ token: string } & SongVerdict>(socket, (told) => (phone ? phone.hear(told) : begin(told)));
});

function phoneAt(code = "") {
  const phone = phones.get(code);
  return phone && accounts.byToken(phone.token) ? phone : undefined;
}

const places = ["", "/pc."].map((host) => `${host}/upload/:code{\\w{6}}`);
const closed = "这个地址已经失效，请在手机上重新打开上传页面";

http.on("GET", places, (c) => (phoneAt(c.req.param("code")) ? c.html(page) : c.text(closed, 404)));

http.on("POST", places, async (c) => {
  const phone = phoneAt(c.req.param("code"));
  if (!phone) return c.json({ success: false, data: closed }, 404);
  const end = await phone.turn();
  const { fields, files } = await readForm(c.req.raw).catch((error) => {
    end();
    throw error;
  });
  const { file } = files;
  c.header("content-type", "application/json");
  const hand = async (answer: StreamingApi) => {
    // a blank for each hundredth that the phone has: the page counts them, and to JSON they are nothing
    let told = 0;
    const tell = (part: number) => {
      const more = Math.floor(part * 100) - told;
      told += more;
      void answer.write(" ".repeat(more));
    };
    const refusal = file ? await phone.take(fields.name ?? "", file, tell) : "没有收到文件";
    await answer.write(JSON.stringify({ success: refusal === null, data: refusal }));
  };
  return stream(c, (answer) => hand(answer).finally(end));
});
