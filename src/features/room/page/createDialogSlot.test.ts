import { observable, runInAction } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import { createDialogSlot } from "./createDialogSlot";

const now = observable.box(100);
const pages = observable.array<object>([{}]);
vi.mock("./findRoomPages", () => ({ findRoomPages: () => pages }));

const socket = { secondsUntil: (end: number) => Math.max(0, end - now.get()) };
let log: string[];
const dialog = (name: string) => () => {
  log.push(`opens ${name}`);
  return { close: () => void log.push(`closes ${name}`) };
};
beforeEach(() => {
  log = [];
  runInAction(() => now.set(100));
});

function game() {
  const life = new AbortController();
  const stage = observable({ room: { socket }, aid: 1, game: { phase: "night", isRunning: true } });
  const go = (aid: number, phase: string, isRunning = true) =>
    runInAction(() => Object.assign(stage, { aid, game: { phase, isRunning } }));
  return { show: createDialogSlot(stage as never, life.signal), go, end: () => life.abort() };
}

test("a dialog closes with its time, with the next one and with the game, and stays when it is shown again", () => {
  const { show, end } = game();
  show("vote", 110, dialog("vote"));
  show("vote", 112, dialog("vote"));
  runInAction(() => now.set(110));
  expect(log.splice(0)).toEqual(["opens vote", "closes vote"]);
  show("result", 0, dialog("result"));
  show("next");
  expect(log.splice(0)).toEqual(["opens result", "closes result"]);
  show("over", 0, dialog("over"));
  end();
  expect(log).toEqual(["opens over", "closes over"]);
});

test("a phase's dialog closes with the phase, and all but the result with the game; another game has the same moments", () => {
  const { show, go } = game();
  show("act", 110, dialog("act"));
  go(1, "day");
  expect(log.splice(0)).toEqual(["opens act", "closes act"]);
  show("news", 0, dialog("news"));
  go(1, "vote");
  expect(log.splice(0)).toEqual(["opens news"]);
  go(0, "wait", false); // the leader has ended the game
  expect(log.splice(0)).toEqual(["closes news"]);
  go(2, "night");
  show("news", 110, dialog("news"));
  go(3, "night"); // the user reconnects during the night of a later game
  expect(log.splice(0)).toEqual(["opens news", "closes news"]);
  go(3, "end", false);
  show("result", 0, dialog("result"));
  go(0, "wait", false);
  expect(log).toEqual(["opens result"]);
});

test("a user on another page finds the dialog if he comes back in time", () => {
  const { show } = game();
  const goAway = (time: number) => {
    const page = pages.splice(0);
    show(`vote until ${time}`, time, dialog("vote"));
    expect(log).toEqual([]);
    runInAction(() => now.set(105));
    runInAction(() => pages.replace(page));
  };
  goAway(104);
  expect(log).toEqual([]);
  goAway(120);
  expect(log).toEqual(["opens vote"]);
});
