import { expect, test, vi } from "vitest";
import { clock } from "../clock";
import { Config } from "../phone/Config";
import { requestJournal } from "./requestJournal";
import { requestName } from "./requestName";

test("who tries again for some of the same people, or for more of them, means the lost try", async () => {
  await Config.init();
  const [a, b, c, d] = [requestName`a`, requestName`b`, requestName`c`, requestName`d`];
  const [all, two, late, other] = [[a, b, c], [c, a], d, requestName`e`].map((about) => requestJournal.nameOf(about));
  const again = (wish = "") => {
    const once = requestJournal.begin(wish, 5);
    requestJournal.lose(once);
    return once;
  };
  const first = again(all);
  expect([again(two), again(requestJournal.nameOf([c, d])), again(late)]).toEqual([first, first, first]);
  expect(again(other)).not.toBe(first);
});

test("a lost try is taken up for ten minutes from its first time on, whatever this phone's clock says, but never while its answer may come", async () => {
  await Config.init();
  let time = Date.now();
  const pass = (ms: number) => clock.tell((time += ms));
  pass(0);
  vi.useFakeTimers({ toFake: ["Date"] });
  const first = requestJournal.begin("tea", 7);
  const second = requestJournal.begin("tea", 7);
  expect(second).not.toBe(first);
  requestJournal.forget(second, 7);
  requestJournal.lose(first);
  vi.setSystemTime(time + 3_600_000);
  pass(590_000);
  expect(requestJournal.find("tea", 8)).toBeUndefined();
  expect(requestJournal.begin("tea", 7)).toBe(first);
  requestJournal.lose(first);
  vi.setSystemTime(time - 3_600_000);
  expect(requestJournal.find("tea", 7)?.once).toBe(first);
  pass(11_000);
  expect(requestJournal.find("tea", 7)).toBeUndefined();
});
