import type { WebSocket } from "ws";
import { type ImRequest, type ImServerMessage, imErrorCodes, usedElsewhereCloseCode } from "../../../wire/im";
import { isContractOnly } from "../../server/plain";
import { onJsonMessage, registerSocketPath } from "../../server/sockets";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { transaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { withNumericSerials } from "../../world/serials";
import { imTokens } from "./imTokens";
import { messageLog } from "./messageLog";
import { acceptMessage, ImRefusal, noteSeen, recallMessage } from "./rules";

/** The size of a page, in bytes. New messages wait until the page is sent, so only fast connections get large pages. */
const [minSize, maxSize] = [64 << 10, 256 << 10];
const quick = 1000;

let lastTurn = Promise.resolve();
/** Makes pages one at a time, and lets other requests run in between. */
const turn = () => (lastTurn = lastTurn.then(() => new Promise((begin) => setImmediate(begin))));

type PageRequest = Extract<ImRequest, { op: "sync" | "past" }>;
const asksForPage = (request: ImRequest): request is PageRequest => request.op === "sync" || request.op === "past";

const written = (told: ImServerMessage) => (isContractOnly ? withNumericSerials(JSON.stringify(told)) : JSON.stringify(told));

/** A device's connection. It gets new messages once it has fetched the older ones. */
class DeviceConnection {
  me: Account | undefined;
  listens = false;
  /** The size of the next page. */
  #size = minSize;
  #askedAt = Number.NEGATIVE_INFINITY;
  /** Whether a page is being made or sent. */
  #isBusy = false;

  constructor(readonly socket: WebSocket) {}

  tell(told: ImServerMessage, hasLeft?: () => void) {
    this.socket.send(written(told), hasLeft);
  }

  /** Sends a page. Closes the connection of a client that asks for the next one before it has received this one. */
  async tellPage(request: PageRequest) {
    const { me } = this;
    if (!me) throw new ImRefusal("unknownToken");
    if (this.#isBusy) return this.socket.terminate();
    this.#isBusy = true;
    await turn();
    presence.see(me.uid);
    const isQuick = performance.now() - this.#askedAt < quick;
    this.#size = isQuick ? Math.min(2 * this.#size, maxSize) : minSize;
    this.#askedAt = performance.now();
    const { isAll, ...page } = pageFor(me.uid, request, this.#size);
    this.tell(page, () => (this.#isBusy = false));
    this.listens ||= isAll && request.op === "sync";
    this.tell({ id: request.id, ...(!isAll && { code: imErrorCodes.more }) });
  }

  respond(request: ImRequest) {
    const { me } = this;
    if (request.op === "login") {
      this.me = imTokens.account(request.token);
      if (!this.me) throw new ImRefusal(imTokens.hasMoved(request.token) ? "usedElsewhere" : "unknownToken");
      return { uid: this.me.uid, now: now() };
    }
    if (!me) throw new ImRefusal("unknownToken");
    presence.see(me.uid); // a user who only reads sends no other requests
    if (request.op === "send") {
      acceptMessage(me, request);
      presence.look(me.uid);
    }
    if (request.op === "recall") recallMessage(me, request.messageUId);
    if (request.op === "seen") noteSeen(me, request);
    return request.op === "ping" ? { now: now() } : {};
  }
}

/** The time from which commands are news to a new device: its login, but at most a minute ago. */
function beginOf(uid: number) {
  const loggedInAt = accounts.loggedInAt(uid);
  return loggedInAt && Math.max(loggedInAt, now() - 60_000);
}

/** A page of the log. `isAll`: there is nothing newer. */
function pageFor(uid: number, request: PageRequest, size: number) {
  if (request.op === "past") return { ...messageLog.past(uid, size, Number(request.before) || 0), isAll: true };
  if (request.since >= 0) return { ...messageLog.news(uid, request.since, size), seen: messageLog.seenSince(uid, request.since) };
  return { ...messageLog.past(uid, size, undefined, beginOf(uid)), isAll: true };
}

const connections = new Set<DeviceConnection>();

registerSocketPath("api", "/im", (socket) => {
  const connection = new DeviceConnection(socket);
  connections.add(connection);
  socket.on("close", () => connections.delete(connection));
  onJsonMessage<ImRequest>(
    socket,
    () => connection.me,
    async (request) => {
      try {
        if (asksForPage(request)) await connection.tellPage(request);
        else connection.tell({ id: request.id, ...transaction(() => connection.respond(request)) });
      } catch (error) {
        if (!(error instanceof ImRefusal)) throw error;
        connection.tell({ id: request.id, code: error.code });
      }
    },
  );
});

messageLog.onEntry((hears, entry) => {
  const hearers = [...connections].filter(({ listens, me }) => listens && me && hears(me.uid));
  const text = hearers.length ? written({ log: [entry] }) : "";
  for (const { socket } of hearers) socket.send(text);
});

accounts.onLoginEnded(({ uid }) => {
  const ended = [...connections].filter((connection) => connection.me?.uid === uid);
  // Waits for the end of the task, in which a login on another device may still follow.
  queueMicrotask(() => {
    const hasMoved = accounts.isLoggedIn(uid);
    imTokens.end(uid, hasMoved);
    for (const { socket } of ended) socket.close(hasMoved ? usedElsewhereCloseCode : 1000);
  });
});
