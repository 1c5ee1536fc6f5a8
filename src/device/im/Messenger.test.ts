import sqlite3InitModule from "@sqlite.org/sqlite-wasm";
import { expect, test, vi } from "vitest";
import type { Question, Told } from "../../../wire/im";
import { Messenger } from "./Messenger";

const { oo1 } = await sqlite3InitModule();

test("whoever reads many conversations at once has each told to the service once", async () => {
  const asked: Question[] = [];
  class Line {
    static OPEN = 1;
    readyState = 1;
    onopen = () => {};
    onmessage = (_: { data: string }) => {};
    constructor() {
      setTimeout(() => this.onopen());
    }
    send(text: string) {
      const question: Question = JSON.parse(text);
      asked.push(question);
      const tell = (told: Told) => this.onmessage({ data: JSON.stringify(told) });
      if (question.op === "sync") tell({ log: [], upTo: 7 });
      setTimeout(() => tell({ id: question.id, uid: 1 }), 2);
    }
    close() {}
  }
  vi.stubGlobal("WebSocket", Line);
  const messenger = new Messenger(new oo1.DB(":memory:"), () => {});
  messenger.serve(1, "http://api.quorin.localhost/");
  await messenger.connect({ token: "x" });
  const people = Array.from({ length: 20 }, (_, at) => `${at + 2}`);
  for (const targetId of people) {
    messenger.clearMessagesUnreadStatus({ type: "private", targetId });
    await Promise.resolve();
  }
  const told = () => asked.flatMap((question) => (question.op === "seen" ? question.targetId : []));
  await expect.poll(() => new Set(told()).size).toBe(people.length);
  expect(told().sort()).toEqual(people.toSorted());
  messenger.logout();
});
