/*
 * Checks when `messageHints` sends a request and which response its callers get, by counting and
 * steering a mocked `loadMessageHints`.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { loadMessageHints } from "./messageApi";

vi.mock("./messageApi", () => ({ loadMessageHints: vi.fn(async () => ({ fleet: 7, follow: 0 })) }));
await Config.init();
await Session.setValues({ uid: 5, token: "t" });
/**
 * Imported after the login, because the module loads the hints at once and sends nothing without a
 * uid.
 */
const { messageHints } = await import("./messageHints");

test("the first calls share one response, unless it failed", async () => {
  await messageHints.look();
  await messageHints.look();
  // The import sent the one request, and both `look` calls reused it.
  expect([vi.mocked(loadMessageHints).mock.calls.length, messageHints.known?.fleet]).toEqual([1, 7]);
  vi.mocked(loadMessageHints).mockRejectedValueOnce(new Error());
  await messageHints.refresh();
  // The failed second request ended the pause, so this call sends the third.
  await messageHints.look();
  expect(loadMessageHints).toHaveBeenCalledTimes(3);
  messageHints.forgetFans();
  await messageHints.look(); // sends no request, as the service may not know yet that the user has seen the fans
  expect(loadMessageHints).toHaveBeenCalledTimes(3);
});

test("a caller who comes while a request runs gets the newest response", async () => {
  const answers: ((news: { fleet: number; follow: number }) => void)[] = [];
  vi.mocked(loadMessageHints).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const first = messageHints.refresh().then(() => messageHints.known?.fleet);
  messageHints.refresh();
  // The older response arrives first and is dropped, so `first` must go on waiting for the second
  // and end with 0, not 7.
  answers[0]?.({ fleet: 7, follow: 0 });
  setTimeout(() => answers[1]?.({ fleet: 0, follow: 0 }));
  expect(await first).toBe(0);
});
