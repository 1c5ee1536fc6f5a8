/*
 * Checks that opening the tip selects the fans, clears the tip and reports to the service.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { ask } from "../../base/requests/ask";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn(async () => ({ follow: 2 })) }));

test("a tap on the tip about new fans opens their list and tells the service", async () => {
  await Config.init();
  const { MessageModel } = await import("./MessageModel");
  const model = new MessageModel(new AbortController().signal);
  model.follow = 2;
  await model.openTip();
  expect([model.at, model.tip]).toEqual(["fans", undefined]);
  // Exactly one request, because the hints are not loaded without a logged-in user.
  expect(ask).toHaveBeenCalledExactlyOnceWith("friend/data", { form: { type: "fans" } });
});
