import { expect, test } from "vitest";
import { createTestClient, createTestUser } from "../../server/testClient";
import { type GiftItem, giftCatalog } from "../bag/giftCatalog";
import { receiveGift } from "../gift/received";
import "../guard/guardsApi";
import "../rank/rankedPeopleApi";
import "./profileApi";

test.each(["profile/home", "profile/creditTip", "profile/defendList"])("%s works without a login", async (path) => {
  const uid = `${createTestUser().me.uid}`;
  const form = path === "profile/creditTip" ? new URLSearchParams({ uid }) : undefined;
  const { success, status } = await createTestClient()(`${path}?uid=${uid}`, form);
  expect([success, status]).toEqual([true, undefined]);
});

test("the profile of an unknown user is refused", async () => {
  expect(await createTestClient()("profile/home?uid=0")).toMatchObject({ success: false, msg: "用户不存在" });
});

test("the popularity on a profile equals that in the ranking", async () => {
  const { me, ask } = createTestUser({ title: 1 });
  const rose = giftCatalog.get(1) as GiftItem;
  receiveGift(me, rose, 900);
  const { data: ranked } = await ask("rank/defend?tp=hot");
  const score = 9 * rose.price;
  expect(ranked).toContainEqual(expect.objectContaining({ uid: me.uid, score }));
  expect((await ask(`profile/home?uid=${me.uid}`)).data).toMatchObject({ authenticationScore: score });
});
