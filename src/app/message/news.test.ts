import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { loadRedpoints } from "./messageApi";

vi.mock("./messageApi", () => ({ loadRedpoints: vi.fn(async () => ({ fleet: 7, follow: 0 })) }));
await Config.init();
await Session.setValues({ uid: 5, token: "t" });
const { news } = await import("./news");

test("whoever asks while somebody else does learns the newest answer", async () => {
  const answers: ((news: { fleet: number; follow: number }) => void)[] = [];
  vi.mocked(loadRedpoints).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const first = news.learn().then(() => news.known?.fleet);
  news.learn();
  answers[0]?.({ fleet: 7, follow: 0 });
  setTimeout(() => answers[1]?.({ fleet: 0, follow: 0 }));
  expect(await first).toBe(0);
});
