import { expect, test, vi } from "vitest";
import { Xhr } from "../../base/requests/Xhr";
import { Toast } from "../../kit/dialogs/Toast";
import { leaveQueue, roomApi } from "./roomApi";

/** The local service takes both, another one may send a request without its slash elsewhere, and lose its form. */
test.each([
  ["room/setting/", () => roomApi.opSetting(7, "counter", -30)],
  ["room/defend/", () => roomApi.guardOffer(7, 1)],
  ["agora/report/", () => roomApi.reportVoices(7, [5, 6])],
  ["room/queue/", () => leaveQueue(7)],
  ["room/queue", () => roomApi.queue(7)],
])("%s is asked as it is written", async (path, act) => {
  vi.spyOn(Toast, "show").mockReturnValue();
  const post = vi.spyOn(Xhr, "postJson").mockResolvedValue({ value: { success: true } } as never);
  await act();
  expect(new URL(`${post.mock.lastCall?.[0]}`).pathname).toBe(`/${path}`);
});
