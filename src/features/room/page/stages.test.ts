import { observable, runInAction } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import { stages } from "./stages";

const now = observable.box(100);
const pages = observable.array<object>([{}]);
vi.mock("./roomPages", () => ({ roomPages: () => pages }));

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
  return { show: stages({ socket } as never, life.signal), end: () => life.abort() };
}

test("a dialog closes with its time, with the next one and with the game; told again it stays", () => {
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

test("who is on another page finds it when he comes back in time", () => {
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
