import type { WebSocket } from "ws";
import { type ImRequest, type ImServerMessage, imErrorCodes, usedElsewhereCloseCode } from "../../../wire/im";
import { isContractOnly } from "../../server/plain";
import { onJsonMessage, registerSocketPath } from "../../server/sockets";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { transaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { withBareSerials } from "../../world/serials";
import { imTokens } from "./imTokens";
import { messageLog } from "./messageLog";
import { ImRefusal, noteSeen, recallMessage, takeMessage } from "./rules";

/** The size of a page, in bytes. Other messages wait behind it, so only fast connections get large pages. */
const [least, most] = [64 << 10, 256 << 10];
const quick = 1000;

let lastTurn = Promise.resolve();
/** Makes pages one at a time, and lets other requests run in between. */
const turn = () => (lastTurn = lastTurn.then(() => new Promise((begin) => setImmediate(begin))));

type PageQuestion = Extract<ImRequest, { op: "sync" | "past" }>;
const asksForPage = (question: ImRequest): question is PageQuestion => question.op === "sync" || question.op === "past";

const written = (told: ImServerMessage) => (isContractOnly ? withBareSerials(JSON.stringify(told)) : JSON.stringify(told));

/** A device's connection. It gets new messages once it has fetched the older ones. */
class DeviceLine {
  me: Account | undefined;
  listens = false;
  /** The size of the next page. */
  #size = least;
  #askedAt = Number.NEGATIVE_INFINITY;
  /** Whether a page is being made or sent. */
  #isBusy = false;

  constructor(readonly socket: WebSocket) {}

  tell(told: ImServerMessage, hasLeft?: () => void) {
    this.socket.send(written(told), hasLeft);
  }

  /** Sends a page. Closes the connection of a client that asks for the next one before it has received this one. */
  async tellPage(question: PageQuestion) {
    const { me } = this;
    if (!me) throw new ImRefusal("unknownToken");
    if (this.#isBusy) return this.socket.terminate();
    this.#isBusy = true;
    await turn();
    presence.see(me.uid);
    const isQuick = performance.now() - this.#askedAt < quick;
    this.#size = isQuick ? Math.min(2 * this.#size, most) : least;
    this.#askedAt = performance.now();
    const { isAll, ...page } = pageFor(me.uid, question, this.#size);
    this.tell(page, () => (this.#isBusy = false));
    this.listens ||= isAll && question.op === "sync";
    this.tell({ id: question.id, ...(!isAll && { code: imErrorCodes.more }) });
  }

  answer(question: ImRequest) {
    const { me } = this;
    if (question.op === "login") {
      this.me = imTokens.account(question.token);
      if (!this.me) throw new ImRefusal(imTokens.hasMoved(question.token) ? "usedElsewhere" : "unknownToken");
      return { uid: this.me.uid, now: now() };
    }
    if (!me) throw new ImRefusal("unknownToken");
    presence.see(me.uid); // a user who only reads sends no other requests
    if (question.op === "send") {
      takeMessage(me, question);
      presence.look(me.uid);
    }
    if (question.op === "recall") recallMessage(me, question.messageUId);
    if (question.op === "seen") noteSeen(me, question);
    return question.op === "ping" ? { now: now() } : {};
  }
}

/** The time from which commands are news to a new device: its login, but at most a minute ago. */
function beginOf(uid: number) {
  const loggedInAt = accounts.loggedInAt(uid);
  return loggedInAt && Math.max(loggedInAt, now() - 60_000);
}

/** A page of the log. `isAll`: there is nothing newer. */
function pageFor(uid: number, question: PageQuestion, size: number) {
  if (question.op === "past") return { ...messageLog.past(uid, size, Number(question.before) || 0), isAll: true };
  if (question.since >= 0)
    return { ...messageLog.news(uid, question.since, size), seen: messageLog.seenSince(uid, question.since) };
  return { ...messageLog.past(uid, size, undefined, beginOf(uid)), isAll: true };
}

const lines = new Set<DeviceLine>();

registerSocketPath("api", "/im", (socket) => {
  const line = new DeviceLine(socket);
  lines.add(line);
  socket.on("close", () => lines.delete(line));
  onJsonMessage<ImRequest>(
    socket,
    () => line.me,
    async (question) => {
      try {
        if (asksForPage(question)) await line.tellPage(question);
        else line.tell({ id: question.id, ...transaction(() => line.answer(question)) });
      } catch (error) {
        if (!(error instanceof ImRefusal)) throw error;
        line.tell({ id: question.id, code: error.code });
      }
    },
  );
});

messageLog.onEntry((hears, entry) => {
  const hearers = [...lines].filter(({ listens, me }) => listens && me && hears(me.uid));
  const text = hearers.length ? written({ log: [entry] }) : "";
  for (const { socket } of hearers) socket.send(text);
});

accounts.onLoginEnded(({ uid }) => {
  const ended = [...lines].filter((line) => line.me?.uid === uid);
  // a login on another device follows within the same task
  queueMicrotask(() => {
    const hasMoved = accounts.isLoggedIn(uid);
    imTokens.end(uid, hasMoved);
    for (const { socket } of ended) socket.close(hasMoved ? usedElsewhereCloseCode : 1000);
  });
});
