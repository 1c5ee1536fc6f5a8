import type { WebSocket } from "ws";
import { movedToOtherDevice, type Question, type Told } from "../../../wire/im";
import { onSocket, onWords } from "../../server/sockets";
import { type Account, accounts } from "../../world/accounts";
import { whole } from "../../world/kept";
import { presence } from "../../world/presence";
import { mail } from "./mail";
import { noteSeen, Refused, recallMessage, takeMessage } from "./rules";
import { tokens } from "./tokens";

/** A device's line. It hears of news once it has caught up. */
class Line {
  me: Account | undefined;
  listens = false;

  constructor(readonly socket: WebSocket) {}

  tell(told: Told) {
    this.socket.send(JSON.stringify(told));
  }

  answer(question: Question) {
    const { me } = this;
    if (question.op === "login") {
      this.me = tokens.account(question.token);
      if (!this.me) throw new Refused("unknownToken");
      return { uid: this.me.uid };
    }
    if (!me) throw new Refused("unknownToken");
    presence.see(me.uid); // whoever only reads asks for nothing else
    if (question.op === "sync") {
      for (const page of mail.since(me.uid, Number.isSafeInteger(question.since) ? question.since : -1)) this.tell({ log: page });
      this.listens = true;
    }
    if (question.op === "send") takeMessage(me, question);
    if (question.op === "recall") recallMessage(me, question.messageUId);
    if (question.op === "seen") noteSeen(me, question);
    return {};
  }
}

const lines = new Set<Line>();

onSocket("api", "/im", (socket) => {
  const line = new Line(socket);
  lines.add(line);
  socket.on("close", () => lines.delete(line));
  onWords<Question>(socket, (question) => {
    try {
      line.tell({ id: question.id, ...whole(() => line.answer(question)) });
    } catch (error) {
      if (!(error instanceof Refused)) throw error;
      line.tell({ id: question.id, code: error.code });
    }
  });
});

mail.onEntry((hears, entry) => {
  const hearers = [...lines].filter(({ listens, me }) => listens && me && hears(me.uid));
  const text = hearers.length ? JSON.stringify({ log: [entry] } satisfies Told) : "";
  for (const { socket } of hearers) socket.send(text);
});

accounts.onLoginEnded(({ uid }) => {
  tokens.forget(uid);
  const ended = [...lines].filter((line) => line.me?.uid === uid);
  // whoever logged in elsewhere is there in a moment
  queueMicrotask(() => {
    for (const { socket } of ended) socket.close(accounts.isLoggedIn(uid) ? movedToOtherDevice : 1000);
  });
});
