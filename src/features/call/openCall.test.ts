import { expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { Im } from "../../link/im/Im";
import { leaveCall } from "./callApi";
import { openCall } from "./openCall";

vi.mock("./callApi", () => ({ leaveCall: vi.fn() }));
const channel = { token: "k", channelName: "c", messageId: 3 };

test("two taps make one call, and none once the chat was left", async () => {
  const openPhoneScreen = vi.fn();
  registerManager("main", { openPhoneScreen });
  const send = vi.spyOn(Im, "sendVideoMessage").mockResolvedValue(channel);
  const chat = new AbortController();
  const whom = { uid: 7, life: chat.signal };
  await Promise.all([openCall(whom), openCall(whom)]);
  expect(send).toHaveBeenCalledOnce();
  expect(openPhoneScreen).toHaveBeenCalledExactlyOnceWith({ type: "private", targetId: 7, isActive: true, ...channel });

  const late = openCall(whom);
  chat.abort();
  await late;
  expect(openPhoneScreen).toHaveBeenCalledOnce();
  expect(leaveCall).toHaveBeenCalledWith("c", "Cancel");
});
