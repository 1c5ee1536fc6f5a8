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

/** Of a page, in bytes. All else that a device is told waits behind it, so only a quick line gets large ones. */
const [least, most] = [64 << 10, 256 << 10];
const quick = 1000;

let lastTurn = Promise.resolve();
/** Pages are made one by one, and between two of them everybody else has his turn. */
const turn = () => (lastTurn = lastTurn.then(() => new Promise((begin) => setImmediate(begin))));

type PageQuestion = Extract<ImRequest, { op: "sync" | "past" }>;
const asksForPage = (question: ImRequest): question is PageQuestion => question.op === "sync" || question.op === "past";

const written = (told: ImServerMessage) => (isContractOnly ? withBareSerials(JSON.stringify(told)) : JSON.stringify(told));

/** A device's line. It hears of news once it has caught up. */
class DeviceLine {
  me: Account | undefined;
  listens = false;
  /** Of the next page. */
  #size = least;
  #askedAt = Number.NEGATIVE_INFINITY;
  /** A page is being made or has not left yet. */
  #isBusy = false;

  constructor(readonly socket: WebSocket) {}

  tell(told: ImServerMessage, hasLeft?: () => void) {
    this.socket.send(written(told), hasLeft);
  }

  /** Devices ask for a page when they have the one before: who does not wait would have the service work for him alone. */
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
    presence.see(me.uid); // whoever only reads asks for nothing else
    if (question.op === "send") {
      takeMessage(me, question);
      presence.look(me.uid);
    }
    if (question.op === "recall") recallMessage(me, question.messageUId);
    if (question.op === "seen") noteSeen(me, question);
    return question.op === "ping" ? { now: now() } : {};
  }
}

/** A slow device comes to its messages long after it has logged in and asked for its account: what changed meanwhile is news to it. */
function beginOf(uid: number) {
  const loggedInAt = accounts.loggedInAt(uid);
  return loggedInAt && Math.max(loggedInAt, now() - 60_000);
}

/** `isAll`: nothing newer is there. */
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
  // whoever logged in elsewhere is there in a moment
  queueMicrotask(() => {
    const hasMoved = accounts.isLoggedIn(uid);
    imTokens.end(uid, hasMoved);
    for (const { socket } of ended) socket.close(hasMoved ? usedElsewhereCloseCode : 1000);
  });
});
