import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, expect, test } from "vitest";
import { WebSocket } from "ws";
import { type ImServerMessage, imErrorCodes, type LogEntry, type LogPage } from "../../../wire/im";
import { acceptSockets } from "../../server/sockets";
import { accounts } from "../../world/accounts";
import "./imConnections";
import { imTokens } from "./imTokens";
import { sendCommand, sendMessage } from "./messages";

const server = createServer();
acceptSockets(server, "api");
await once(server.listen(0), "listening");
afterAll(() => void server.close());

/** A device's connection. `ask` resolves with the response, and with the log entries that the service sent before it. */
async function connectionOf(uid: number) {
  const socket = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}/im`);
  await once(socket, "open");
  const send = (question: object) => socket.send(JSON.stringify({ id: 1, ...question }));
  const ask = (question: object) =>
    new Promise<LogPage & { code?: number }>((done) => {
      let page: LogPage = { log: [] };
      socket.on("message", function handleMessage(data) {
        const told: ImServerMessage = JSON.parse(`${data}`);
        if ("log" in told) page = told;
        else done({ ...page, ...told });
        if ("id" in told) socket.off("message", handleMessage);
      });
      send(question);
    });
  // Requests before the login are refused.
  expect(await ask({ op: "sync", since: -1 })).toMatchObject({ code: imErrorCodes.unknownToken });
  await ask({ op: "login", token: imTokens.issue(uid) });
  return { socket, send, ask };
}

const textsOf = (log: LogEntry[]) =>
  log.map((entry) => ("message" in entry ? Number.parseInt(entry.message.content.content ?? "", 10) : "?"));

test("a new device gets the log from its end, page by page and without old commands", async () => {
  const [me, friend] = [accounts.create(), accounts.create()];
  const texts = Array.from({ length: 30 }, (_, index) => index);
  const [first] = texts.map((text) => sendMessage(friend.uid, me.uid, `${text}${"晚".repeat(5000)}`));
  sendCommand(me.uid, "order.state", {});
  const { ask } = await connectionOf(me.uid);

  let page = await ask({ op: "sync", since: -1 });
  const { upTo = 0 } = page;
  expect([page.code, textsOf(page.log)]).toEqual([undefined, [26, 27, 28, 29]]);
  const old = textsOf(page.log);
  while (page.past) {
    page = await ask({ op: "past", before: page.past });
    old.unshift(...textsOf(page.log));
  }
  expect(old).toEqual(texts);
  expect(await ask({ op: "sync", since: upTo })).toMatchObject({ log: [] });

  const news: (number | string)[] = [];
  for (page = { log: [], upTo: first?.sentTime ?? 0, code: imErrorCodes.more }; page.code; news.push(...textsOf(page.log)))
    page = await ask({ op: "sync", since: page.upTo });
  expect(news).toEqual([...texts.slice(1), Number.NaN]); // the last entry is the command, which has no text
});

test("a new device gets commands that were sent between its login and its first page", async () => {
  const me = accounts.create();
  sendCommand(me.uid, "kick.out", {});
  await new Promise((later) => setTimeout(later, 2));
  accounts.login(me, "phone");
  sendCommand(me.uid, "sync", {});
  const { log } = await (await connectionOf(me.uid)).ask({ op: "sync", since: -1 });
  expect(log).toMatchObject([{ message: { content: { name: "sync" } } }]);
});

test("an offline phone learns that its account has logged in elsewhere, but not of the next logout", async () => {
  const [me, other] = [accounts.create(), accounts.create()];
  const { ask } = await connectionOf(other.uid); // not a connection of `me`, which the new login would have closed
  const login = () => ask({ op: "login", token });
  accounts.login(me, "old");
  const token = imTokens.issue(me.uid);
  accounts.login(me, "new");
  await undefined;
  expect(await login()).toMatchObject({ code: imErrorCodes.usedElsewhere });
  accounts.endLogin(me.uid);
  await undefined;
  expect(await login()).toMatchObject({ code: imErrorCodes.unknownToken });
});

test("an offline phone learns which conversations were read on another one", async () => {
  const me = accounts.create();
  const [read, unread] = [accounts.create(), accounts.create()].map(({ uid }) => ({ uid, ...sendMessage(uid, me.uid, "0") }));
  const since = unread?.sentTime ?? 0;
  const { ask } = await connectionOf(me.uid);
  const place = { conversationType: "private", targetId: `${read?.uid}` };
  await ask({ op: "seen", ...place, upTo: since, receipt: 0 });
  expect(await ask({ op: "sync", since })).toMatchObject({ log: [], seen: [place] });
  expect(await ask({ op: "sync", since: since + 1 })).toMatchObject({ seen: [] });
});

test("an offline phone gets equal commands once", async () => {
  const [me, friend] = [accounts.create(), accounts.create()];
  const { sentTime: since } = sendMessage(friend.uid, me.uid, "0");
  for (const text of ["1", "2", "3"]) {
    sendCommand(me.uid, "friend.change", {});
    sendMessage(friend.uid, me.uid, text);
  }
  const { log } = await (await connectionOf(me.uid)).ask({ op: "sync", since });
  expect(textsOf(log)).toEqual([1, 2, Number.NaN, 3]);
});

test("a client that asks for pages without receiving them is disconnected", async () => {
  const { socket, send } = await connectionOf(accounts.create().uid);
  for (const since of [0, 0, 0]) send({ op: "sync", since });
  await once(socket, "close");
});
