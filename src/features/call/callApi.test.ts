import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { ask } from "../../base/requests/ask";
import { XhrError } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import { leaveCall } from "./callApi";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn() }));

test("after a lost connection the duration of a call is still learnt, and the next call does not wait for it", async () => {
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
  vi.useFakeTimers();
  vi.mocked(ask).mockImplementation((async (_: string, { form }: { form: { channelName: string } }) => {
    if (form.channelName === "lost" && performance.now() < 30_000) throw new XhrError("Network");
    return { duration: form.channelName === "lost" ? 61 : 7 };
  }) as never);
  const lengths: number[] = [];
  for (const channel of ["lost", "next"]) void leaveCall(channel, "Cancel").then((length) => lengths.push(length));
  await vi.advanceTimersByTimeAsync(9000);
  expect(lengths).toEqual([7]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(lengths).toEqual([7, 61]);
  vi.useRealTimers();
});
