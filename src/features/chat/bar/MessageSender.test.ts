/*
 * Checks that a sender stays bound to the login under which it was made, with the real session and
 * a mocked `Im`.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { LoginEnded } from "../../../base/session/LoginEnded";
import { Session } from "../../../base/session/Session";
import { Im } from "../../../link/im/Im";
import { MessageSender } from "./MessageSender";

test("a voice message that one account began is not sent by the next account", async () => {
  await Config.init();
  await Session.setValues({ uid: 5, token: "five" });
  const send = vi.spyOn(Im, "sendVoiceMessage").mockResolvedValue(1);
  const outbox = new MessageSender({ type: "private", targetId: "7", read: vi.fn() } as never);
  const clip = { base64: "", duration: 2, uri: "" };
  await outbox.voice(clip);
  await Session.setValues({ uid: 6, token: "six" });
  // The same outbox as before: its login ended when the session changed to uid 6, so signing
  // throws before `Im` is reached and the count below stays at 1.
  await expect(outbox.voice(clip)).rejects.toThrow(LoginEnded);
  expect(send).toHaveBeenCalledTimes(1);
});
