/*
 * Checks when `news` sends a request and when it relies on an earlier one, by counting the calls
 * of a mocked `loadRedpoints`.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { loadRedpoints } from "./messageApi";

vi.mock("./messageApi", () => ({ loadRedpoints: vi.fn(async () => ({ fleet: 7, follow: 0 })) }));
await Config.init();
await Session.setValues({ uid: 5, token: "t" });
/**
 * Imported only after the login is stored: the module asks as soon as it loads, and without a uid
 * it would send nothing.
 */
const { news } = await import("./news");

test("the first calls share one response, unless it failed", async () => {
  await news.look();
  await news.look();
  expect([vi.mocked(loadRedpoints).mock.calls.length, news.known?.fleet]).toEqual([1, 7]);
  // The import made call 1. This failing refresh is call 2 and ends the freshness at once, so the
  // next look makes call 3.
  vi.mocked(loadRedpoints).mockRejectedValueOnce(new Error());
  await news.refresh();
  await news.look();
  expect(loadRedpoints).toHaveBeenCalledTimes(3);
  news.forgetFans();
  await news.look(); // the service may not know yet that the fans were seen
  expect(loadRedpoints).toHaveBeenCalledTimes(3);
});

test("a caller who comes while a request runs gets the newest response", async () => {
  const answers: ((news: { fleet: number; follow: number }) => void)[] = [];
  vi.mocked(loadRedpoints).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const first = news.refresh().then(() => news.known?.fleet);
  news.refresh();
  // Dropped, because a second question has been asked since.
  answers[0]?.({ fleet: 7, follow: 0 });
  setTimeout(() => answers[1]?.({ fleet: 0, follow: 0 }));
  expect(await first).toBe(0);
});
