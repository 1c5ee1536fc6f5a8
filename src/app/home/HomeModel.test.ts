/*
 * Drives a real HomeModel through its polling, failures and visibility changes, with fake timers
 * and a stubbed `fetch`. The stub writes the snapshot of each room request to `asked`: "0" stands
 * for a whole list, "5" for the changes since the snapshot it hands out. The variables `delay` and
 * `isFeedDead` steer its answers and keep their values from one test to the next, so tests set
 * what they depend on. Aborting `life` ends a model's polling after its test.
 */
import { observable, runInAction } from "mobx";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { MainTabName } from "../boot/tabs";
import { HomeModel } from "./HomeModel";

await Config.init();
Util.isVerify = false;
const chunk = async () => ({ open: () => ({}), View: () => null });
registerScreen("/", chunk);
registerScreen("/banner", chunk);
registerScreen("/loginSheet", chunk, { kind: "sheet" });
/**
 * Observable, because the model's reaction has to notice when another tab is chosen.
 */
const shown = observable.box<MainTabName>("home");
const look = (at: MainTabName) => runInAction(() => shown.set(at));
const tabs = {
  entry: stack.open("/", {}),
  get at() {
    return shown.get();
  },
};

/** Milliseconds that each request for rooms takes; 0 fails at once. */
let delay = 1;
const asked: string[] = [];
let isFeedDead = false;
const fetched = async (url: string, { body, signal }: { body?: URLSearchParams; signal: AbortSignal }) => {
  const path = new URL(url).pathname;
  if (path === "/home/friendnew" && isFeedDead) throw new TypeError("Failed to fetch");
  if (path !== "/match/homelist") return Response.json({ success: true, data: [], ok: false });
  asked.push(body?.get("snapshot_id") ?? "");
  // Fails after the entry in `asked`, so a failed request is counted too.
  if (!delay) throw new TypeError("Failed to fetch");
  await new Promise((done, stop) => {
    setTimeout(done, delay);
    // Without this an aborted request would stay pending until its delay is over.
    signal.addEventListener("abort", () => stop(signal.reason));
  });
  // The snapshot stays 5, so an answer to a later poll is not newer and `TeamRooms.follow` ignores
  // it.
  const match_list = [{ rid: "7", room_name: "五排" }];
  return Response.json({ success: true, data: { snapshot_id: 5, match_list }, is_all: false });
};
vi.stubGlobal("fetch", fetched);

let life = new AbortController();
beforeEach(() => {
  vi.useFakeTimers();
  life = new AbortController();
  asked.length = 0;
});
afterEach(() => life.abort());
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test("the home tab polls only while it is visible", async () => {
  delay = 1;
  new HomeModel(life.signal, tabs);
  await pass(6);
  // The reload on becoming visible asks for "0", and the poll after five seconds asks for "5".
  expect(asked).toEqual(["0", "5"]);
  const hide = [
    () => (Util.appState = "paused"),
    () => look("discovery"),
    () => stack.open("/banner", {}),
    () => stack.open("/", {}), // a second page with tabs, as after a change of the service's domain
  ];
  const back = () => stack.top?.close();
  // Each entry undoes the entry of `hide` at the same index; both opened pages are closed by
  // `back`.
  const show = [() => (Util.appState = "resumed"), () => look("home"), back, back];
  for (const [index, act] of hide.entries()) {
    asked.length = 0;
    act();
    // Sixteen seconds would hold three polls if the timer still ran.
    await pass(16);
    expect(asked).toEqual([]);
    show[index]?.();
    await pass(6);
    // `#show` asks at once on return, for changes alone, since the pause was shorter than
    // `longPause`.
    expect(asked).toContain("5");
  }
  asked.length = 0;
  stack.open("/loginSheet", { isBarrierDismissible: true }); // a sheet leaves part of the tab visible
  await pass(6);
  expect(asked).toContain("5");
  back();
});

test("rooms load over a slow connection, and appear by themselves after a failed one", async () => {
  delay = 8000;
  const slow = new HomeModel(life.signal, tabs);
  await pass(9);
  // The poll at five seconds finds the request still running and skips, so the answer after eight
  // seconds is not aborted.
  expect(asked).toEqual(["0"]);
  expect(slow.rooms.shown).toHaveLength(1);
  life.abort();

  life = new AbortController();
  delay = 0;
  const dead = new HomeModel(life.signal, tabs);
  await pass(1);
  expect(dead.problem).toBe("网络连接错误");
  delay = 1;
  // With no list shown yet, the next poll asks for a whole one, and its success clears the
  // problem.
  await pass(6);
  expect([dead.problem, dead.rooms.shown?.length]).toEqual(["", 1]);
});

test("the banner disappears when its activity is over, and stays when only the response is lost", async () => {
  let answer: () => Response = () => Response.json({ success: true, data: { icon: "a.png", url: "/a" } });
  // Replaces the banner's response alone; other requests go on to `fetched`.
  const answered = async (url: string, ...more: [never]) => (url.includes("invite/banner") ? answer() : fetched(url, ...more));
  vi.stubGlobal("fetch", answered);
  delay = 1;
  const home = new HomeModel(life.signal, tabs);
  await pass(1);
  answer = () => {
    throw new TypeError("Failed to fetch");
  };
  home.reload();
  // A lost response is no refusal, so `reload` keeps the banner that it has.
  await pass(20);
  expect(home.banner).toMatchObject({ url: "/a" });
  // This answer counts as a refusal, which removes the banner.
  answer = () => Response.json({ success: false });
  home.reload();
  await pass(1);
  expect(home.banner).toBeUndefined();
  // The stub holds for the whole file, so the next tests need the usual one back.
  vi.stubGlobal("fetch", fetched);
});

test("the home tab says that no room is open, without an error", async () => {
  vi.stubGlobal("fetch", async () => Response.json({ success: true, data: {} }));
  const empty = new HomeModel(life.signal, tabs);
  await pass(6);
  // The empty list counts as loaded, and edition 1 shows that the poll at five seconds did not
  // replace it again.
  expect([empty.problem, empty.rooms.shown, empty.rooms.edition]).toEqual(["", [], 1]);
  vi.stubGlobal("fetch", fetched);
});

test("after a night the home tab loads the whole list instead of the changes", async () => {
  delay = 1;
  new HomeModel(life.signal, tabs);
  await pass(6);
  vi.setSystemTime(Date.now() + 8 * 3_600_000); // as after a night in which the browser has frozen the page
  asked.length = 0;
  await pass(6);
  // The first poll after the jump sees eight hours against a limit of two minutes and reloads; the
  // following one asks for changes again.
  expect(asked[0]).toBe("0");
  await pass(5);
  expect(asked.at(-1)).toBe("5");
});

test("a first start shows the rooms at once, and the hidden parts as soon as the service allows them", async () => {
  Util.isVerify = true;
  delay = 1;
  isFeedDead = true;
  const first = new HomeModel(life.signal, tabs);
  await pass(1);
  expect([first.rooms.shown?.length, Util.isAndroidVerify]).toEqual([1, true]);
  // The feed is asked again with a poll after each failure, so it succeeds soon after it is back.
  await pass(19);
  isFeedDead = false;
  await pass(20);
  expect(Util.isAndroidVerify).toBe(false);
});
