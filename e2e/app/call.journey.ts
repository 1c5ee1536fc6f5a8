/*
 * Sends three call messages to one user and checks that only the genuine, running call opens the
 * phone screen. The screen is replaced by a recorder, so no real call starts.
 */
import { expect, test } from "../journey";

const note = `gallery.registerManager("main", { openPhoneScreen: ({ targetId }) => (window.callers ??= []).push(targetId) })`;

test("a call rings with its caller's name, unless it is over or sent in another user's name", async ({ service }) => {
  const [ann, friend, foe] = [await service.person(), await service.person(), await service.person()];
  const page = await ann.open("/?gallery");
  await service.call("message", { from: friend.uid, to: ann.uid, content: "在吗" });
  await expect(page.getByRole("tab", { name: "聊天" })).toHaveText("1");
  await page.evaluate(note);
  const ring = async (from: number, uid: number, isOver = false) => {
    // The user called is second in `uids`, which is why the message carries `tokens[1]`.
    const { channelName, tokens } = await service.call("call", { uids: [uid, ann.uid] });
    if (isOver) await service.call("endCall", { channelName });
    const extra = JSON.stringify({ type: "phone", uid, token: tokens[1], channelName });
    await service.call("message", { from, to: ann.uid, content: { type: "text", content: "语音通话", extra } });
  };
  await ring(friend.uid, friend.uid, true);
  await ring(foe.uid, friend.uid);
  // The valid call comes last, so a wrong ring from the first two would already stand before it in
  // the list.
  await ring(foe.uid, foe.uid);
  await expect.poll(() => page.evaluate("window.callers")).toEqual([foe.uid]);
});
