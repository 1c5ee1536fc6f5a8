import { expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { Im } from "../../link/im/Im";
import { registerScreen } from "../../toolkit/PageStack";
import { leaveCall } from "./callApi";
import { openCall } from "./openCall";

const here = vi.hoisted(() => ({ isThere: true }));
vi.mock("../../toolkit/watchIfUserStays", () => ({ watchIfUserStays: () => () => here.isThere }));
vi.mock("./callApi", () => ({ leaveCall: vi.fn() }));
const channel = { token: "k", channelName: "c", messageId: 3 };

test("two taps make one call, which is cancelled if the user leaves the page, and he can call another person meanwhile", async () => {
  const openPhoneScreen = vi.fn();
  registerManager("main", { openPhoneScreen });
  const send = vi.spyOn(Im, "sendVideoMessage").mockResolvedValue(channel);
  await Promise.all([openCall(7), openCall(7)]);
  expect(send).toHaveBeenCalledOnce();
  expect(openPhoneScreen).toHaveBeenCalledExactlyOnceWith({ type: "private", targetId: 7, isActive: true, ...channel });

  registerScreen("/phone", async () => {
    await new Promise(setImmediate);
    here.isThere = false; // goes back while the code of the call's page is loading
    throw new Error("offline");
  });
  const late = openCall(7);
  const next = openCall(8);
  expect(send).toHaveBeenLastCalledWith("private", "8", false, expect.any(Function));
  await Promise.all([late, next]);
  expect(openPhoneScreen).toHaveBeenCalledOnce();
  expect(leaveCall).toHaveBeenCalledWith("c", "Cancel");
});
