import { setAway } from "../away";
import { expect } from "../journey";
import { test } from "../link/harness";
import { createFriends, expectHearing, openCall, openChat, openPhone, talkInRoom, tap } from "./calling";

test("a user whose call ends while his phone is away is heard by his room only once he looks at the app", async ({
  service,
  script,
}) => {
  const people = await createFriends(service, "阿柚", "北岛", "小鹿");
  const [annPage, benPage, miaPage] = await talkInRoom(service, script, people);
  await openCall(annPage, people[1]);
  await tap(benPage, "接听");
  await expectHearing(benPage, 440).toBe(true);

  await setAway(annPage, true);
  await tap(benPage, "取消");
  await expect(annPage.getByText("语音通话中")).toHaveCount(0);
  await miaPage.waitForTimeout(4000);
  await expectHearing(miaPage, 440).toBe(false);
  await setAway(annPage, false);
  await expectHearing(miaPage, 440).toBe(true);
  await expect(annPage.getByText("大家能听到你说话")).toBeVisible();
});

test("a user who is put on a seat while he is away is heard only once he has unlocked the app", async ({ service, script }) => {
  const [mia, ann] = await createFriends(service, "小鹿", "阿柚");
  const { rid } = await service.call("room", { owner: mia.uid });
  const [annPage, miaPage] = await Promise.all([
    openPhone(ann, script, 440, `/room/${rid}?platform=ios`),
    openPhone(mia, script, 2000, `/room/${rid}`),
  ]);
  await annPage.evaluate(() => {
    const authBio = async () => "finger" in globalThis;
    gallery.registerManager("settings", { isUsed: () => true, canUseBioLogin: async () => true, authBio });
  });
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toContain(ann.uid);
  await setAway(annPage, true);
  await service.call("member", { rid, uid: ann.uid, act: "sit", position: 3 });
  await expect(miaPage.getByRole("button", { name: "3号麦" })).toContainText("阿柚");
  await setAway(annPage, false, { later: 61_000 });
  const lock = annPage.getByRole("dialog", { name: "已锁定" });
  await expect(lock).toBeVisible();
  await miaPage.waitForTimeout(3000);
  await expectHearing(miaPage, 440).toBe(false);
  await annPage.evaluate("finger = true");
  await tap(annPage, "重试");
  await expectHearing(miaPage, 440).toBe(true);
});

test("a game invitation that a friend accepts during a call waits for the end of the call", { tag: "@plain" }, async ({
  service,
  script,
  plain,
}) => {
  const [ann, ben, mia] = await createFriends(service, "阿柚", "北岛", "小鹿");
  const [annPage, benPage, miaPage] = await Promise.all([
    openPhone(ann, script, 440),
    openPhone(ben, script, 1200),
    openPhone(mia, script, 2000),
  ]);
  await Promise.all([openChat(annPage, ben), openChat(benPage, ann)]);
  await tap(annPage, "游戏");
  await tap(annPage, "五子棋");
  await openCall(annPage, mia);
  await tap(miaPage, "接听");
  await expectHearing(miaPage, 440).toBe(true);
  await tap(benPage, "接受");
  await expect(benPage.getByRole("status")).toContainText(plain ? "自动匹配中..." : "对方正在通话，结束后会来...");
  await expectHearing(miaPage, 440).toBe(true);
  await expect(annPage.getByRole("heading", { name: "五子棋" })).toHaveCount(0);

  await tap(miaPage, "取消");
  await expect(annPage.getByText("好友还在等你一起玩五子棋，现在去吗？")).toBeVisible();
  await tap(annPage, "去玩");
  await expectHearing(benPage, 440).toBe(true);
  await expect(annPage.getByRole("button", { name: "麦克风" })).toHaveAttribute("aria-pressed", "true");
});

test("a call whose sound cannot connect on one side ends, and both sides read so", async ({ service, script }) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const [annPage, benPage] = await Promise.all([openPhone(ann, script, 440), openPhone(ben, script, 1200)]);
  // Simulates a firewall: sends the voice to a port where nothing listens.
  await benPage.evaluate(() => {
    const Native = RTCPeerConnection;
    window.RTCPeerConnection = class extends Native {
      override setRemoteDescription({ type, sdp = "" }: RTCSessionDescriptionInit) {
        return super.setRemoteDescription({ type, sdp: sdp.replace(/^(a=candidate:\S+ \d+ \S+ \d+ \S+) \d+/gm, "$1 9") });
      }
    };
  });
  await openCall(annPage, ben);
  await tap(benPage, "接听");
  await expect(benPage.getByText("语音连接失败")).toBeVisible();
  await expect(annPage.getByText("对方已取消通话")).toBeVisible();
  await expect(annPage.getByText("语音通话中")).toHaveCount(0);
});

test("a user who is put out of his room and left in a game's lobby can still talk in the call that he took there", async ({
  service,
  script,
}) => {
  const [ann, ben, mia] = await createFriends(service, "阿柚", "北岛", "小鹿");
  const { rid } = await service.call("room", { owner: mia.uid });
  const [annPage, benPage, miaPage] = await Promise.all([
    openPhone(ann, script, 440, `/room/${rid}`),
    openPhone(ben, script, 1200),
    openPhone(mia, script, 2000),
  ]);
  await Promise.all([openChat(annPage, ben), openChat(benPage, ann)]);
  await tap(annPage, "游戏");
  await tap(annPage, "五子棋");
  await tap(benPage, "接受");
  await expectHearing(benPage, 440).toBe(true);
  await openCall(miaPage, ann);
  await tap(annPage, "接听");
  await expectHearing(miaPage, 440).toBe(true);

  await service.call("member", { rid, uid: mia.uid, act: "kickout", to: ann.uid });
  await expect(annPage.getByText("你已被踢出房间")).toBeVisible();
  await tap(benPage, "关闭");
  await expect(annPage.getByText("对方放弃了本次游戏")).toBeVisible();
  for (const isHeard of [false, true]) {
    await tap(annPage, "静音");
    await expectHearing(miaPage, 440).toBe(isHeard);
  }
});
