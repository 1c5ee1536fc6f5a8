/*
 * Checks how the calls of `tipCounts` share requests, by counting the calls of a mocked
 * `loadTipCounts` and then by answering two of them by hand. Both tests use the same imported
 * module, so the second starts with what the first left known.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { loadTipCounts } from "./messageApi";

vi.mock("./messageApi", () => ({ loadTipCounts: vi.fn(async () => ({ fleet: 7, follow: 0 })) }));
await Config.init();
await Session.setValues({ uid: 5, token: "t" });
const { tipCounts } = await import("./tipCounts");

test("the first calls share one response, unless it failed", async () => {
  await tipCounts.look();
  await tipCounts.look();
  expect([vi.mocked(loadTipCounts).mock.calls.length, tipCounts.known?.fleet]).toEqual([1, 7]);
  // The refresh is the second call and fails, so the look after it has to send the third.
  vi.mocked(loadTipCounts).mockRejectedValueOnce(new Error());
  await tipCounts.refresh();
  await tipCounts.look();
  expect(loadTipCounts).toHaveBeenCalledTimes(3);
  tipCounts.forgetFans();
  await tipCounts.look(); // sends no request, as the service may not know yet that the user has seen the fans
  expect(loadTipCounts).toHaveBeenCalledTimes(3);
});

test("a caller who comes while a request runs gets the newest response", async () => {
  const answers: ((news: { fleet: number; follow: number }) => void)[] = [];
  vi.mocked(loadTipCounts).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const first = tipCounts.refresh().then(() => tipCounts.known?.fleet);
  tipCounts.refresh();
  answers[0]?.({ fleet: 7, follow: 0 });
  // Comes in a later task than the first answer. A caller that did not wait for it would still
  // read 7.
  setTimeout(() => answers[1]?.({ fleet: 0, follow: 0 }));
  expect(await first).toBe(0);
});
