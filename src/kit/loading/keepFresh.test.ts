import { observable, runInAction } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import { houseAccounts } from "../../../wire/houseAccounts";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import type { Entry } from "../../toolkit/PageStack";
import { keepFresh } from "./keepFresh";

const look = vi.fn();
const stack = observable({ top: undefined as unknown }, {}, { deep: false });
const entry = { stack, life: new AbortController().signal } as unknown as Entry;
runInAction(() => (stack.top = entry));
keepFresh(entry, look);
beforeEach(() => void look.mockClear());

const tell = (senderUserId: number) =>
  eventCenter.emit("im.message.received", { messageId: 1, left: 0, message: { senderUserId: `${senderUserId}` } });
const line = (status: string) => eventCenter.emit("im.conn.changed", status);

test.each<[string, number, () => unknown]>([
  ["a system account writes", 1, () => tell(houseAccounts.dispatcher)],
  ["a friend writes", 0, () => tell(123456789)],
  ["the phone reconnects", 1, () => [line("disconnected"), line("connected")]],
  ["the first connection opens", 0, () => line("connected")],
  ["the app comes back to the foreground", 1, () => ["paused", "resumed"].map((state) => (Util.appState = state as "paused"))],
])("when %s, a page loads its data %i times", async (_, times, act) => {
  vi.useFakeTimers();
  act();
  await vi.advanceTimersByTimeAsync(1000);
  vi.useRealTimers();
  expect(look).toHaveBeenCalledTimes(times);
});
