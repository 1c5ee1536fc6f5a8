/*
 * Drives a real page stack and compares what the observer emits and reports with the expected
 * lines. Events and requests go into one list, so their relative order is checked as well. The
 * stack and the observer are shared by the tests, and each test starts by replacing all entries
 * with a new main page and emptying the list.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { PageStack, registerScreen } from "../../toolkit/PageStack";
import { type EventMap, eventCenter } from "../events";
import { Config } from "../phone/Config";
import { Util } from "../phone/Util";
import { appNavigatorObserver } from "./appNavigatorObserver";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/sure": { args: object };
  }
}
const chunk = async () => ({ open: () => {}, View: () => null });
registerScreen("/", chunk);
registerScreen("/userChat", chunk);
registerScreen("/room", chunk, { link: ({ rid }) => `/room/${rid}` });
registerScreen("/sure", chunk, { kind: "dialog" });

const told: string[] = [];
for (const name of ["Page.Push", "Page.Remove", "Page.Pop", "Gesture.Start", "Gesture.Stop"] as const) {
  eventCenter.addPermanentListener(`Navigator.${name}` satisfies keyof EventMap, (page) => told.push(`${name} ${page}`));
}
vi.stubGlobal("fetch", async (address: string) => {
  const { vpg, vref, dur, vid, vrefid } = Object.fromEntries(new URL(address).searchParams);
  // Reads as "from > to, time spent on the page that was left".
  told.push(`${vref} ${vrefid} > ${vpg} ${vid}, ${dur} s`);
  return new Response();
});
const since = () => told.splice(0);
const wait = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

const stack = new PageStack();
appNavigatorObserver.watch(stack);
beforeEach(async () => {
  // Only the date is faked, so the awaited setup still runs on real timers.
  vi.useFakeTimers({ toFake: ["Date"] });
  await Config.init();
  stack.push("/", {}, stack.entries);
  since();
  return () => vi.useRealTimers();
});

test("the observer reports which pages the user opens, and how long each was looked at", () => {
  const chat = stack.open("/userChat", { type: "private", targetId: 7, title: "" });
  expect(since()).toEqual(["Page.Push /", "Boot 0 > UserChat 7, 0 s"]);
  wait(5);
  stack.push("/sure", {});
  expect(since()).toEqual([]);
  stack.back();
  // Closing the dialog restarts the chat's time. The 5 seconds before it are therefore missing
  // from the report below, which says 3 and not 8.
  expect(since()).toEqual(["Page.Pop /userChat", "Unknown 0 > UserChat 7, 0 s"]);
  wait(3);
  stack.pull(chat);
  stack.back();
  stack.pull(undefined);
  expect(since()).toEqual([
    "Gesture.Start /",
    "Page.Remove /userChat",
    "Page.Pop /",
    "UserChat 7 > Boot 0, 3 s",
    "Gesture.Stop undefined",
  ]);
  wait(2);
  appNavigatorObserver.onTabIndexChange(2, 0);
  Util.appState = "paused";
  wait(60);
  Util.appState = "resumed";
  // A tab change sends no `vrefid`, hence undefined, while hiding and showing the app sends null
  // for both ids. The last line counts the 60 seconds in the background.
  expect(since()).toEqual([
    "Boot undefined > BootTab2 0, 2 s",
    "BootTab2 null > Unknown null, 0 s",
    "Unknown null > BootTab2 null, 60 s",
  ]);
});

test("a page that is closed while covered is removed from the history, and nothing else is reported", () => {
  const room = stack.open("/room", { rid: 5 });
  stack.push("/userChat", { type: "private", targetId: 7, title: "" });
  since();
  expect(appNavigatorObserver.getIndex((address) => address.startsWith("/room/"))).toBe(1);
  room.close();
  // The top page is the same as before, so no view is reported.
  expect(since()).toEqual(["Page.Remove /room"]);
  expect([appNavigatorObserver.length(), appNavigatorObserver.getLast()]).toEqual([2, "/userChat"]);
  // Passing the entries above the main page replaces the chat instead of covering it, so a removal
  // is emitted and no push.
  stack.push("/room", { rid: 6 }, stack.entries.slice(1));
  expect(since()).toEqual(["Page.Remove /userChat", "UserChat 7 > ChatRoomDisplay 6, 0 s"]);
});
