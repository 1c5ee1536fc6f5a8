/*
 * Tests when the journal takes a request for the repeat of a lost one: they must share a name and
 * an account, the first attempt must be recent, and its response no longer awaited.
 */
import { expect, test, vi } from "vitest";
import { clock } from "../clock";
import { Config } from "../phone/Config";
import { requestJournal } from "./requestJournal";
import { requestName } from "./requestName";

test("a repeated request for some of the same people, or for more of them, takes the id of the lost one", async () => {
  await Config.init();
  const [a, b, c, d] = [requestName`a`, requestName`b`, requestName`c`, requestName`d`];
  const [all, two, late, other] = [[a, b, c], [c, a], d, requestName`e`].map((about) => requestJournal.nameOf(about));
  const again = (wish = "") => {
    const once = requestJournal.begin(wish, 5);
    requestJournal.lose(once);
    return once;
  };
  const first = again(all);
  // `[c, d]` shares `c` with the stored entry, and `begin` merges the names. That is why `d` alone
  // finds it afterwards.
  expect([again(two), again(requestJournal.nameOf([c, d])), again(late)]).toEqual([first, first, first]);
  expect(again(other)).not.toBe(first);
});

test("a lost request can be repeated for ten minutes, whatever the phone's clock says, but not while its response may still come", async () => {
  await Config.init();
  let time = Date.now();
  const pass = (ms: number) => clock.tell((time += ms));
  pass(0);
  vi.useFakeTimers({ toFake: ["Date"] });
  const first = requestJournal.begin("tea", 7);
  const second = requestJournal.begin("tea", 7);
  // The first is still underway, so an equal request gets its own id.
  expect(second).not.toBe(first);
  requestJournal.forget(second, 7);
  requestJournal.lose(first);
  // The phone's clock jumps an hour, while the service's time moves by 590 seconds.
  vi.setSystemTime(time + 3_600_000);
  pass(590_000);
  expect(requestJournal.find("tea", 8)).toBeUndefined();
  expect(requestJournal.begin("tea", 7)).toBe(first);
  requestJournal.lose(first);
  vi.setSystemTime(time - 3_600_000);
  expect(requestJournal.find("tea", 7)?.once).toBe(first);
  // Now 601 seconds have passed, one more than the limit.
  pass(11_000);
  expect(requestJournal.find("tea", 7)).toBeUndefined();
});
