import { expect, test } from "vitest";
import { asking, somebody } from "../../server/testClient";
import "../guard/guardsApi";
import "./profileApi";

test.each(["profile/home", "profile/creditTip", "profile/defendList"])(
  "%s answers visitors: a login would close the page",
  async (path) => {
    const uid = `${somebody().me.uid}`;
    const form = path === "profile/creditTip" ? new URLSearchParams({ uid }) : undefined;
    const { success, status } = await asking()(`${path}?uid=${uid}`, form);
    expect([success, status]).toEqual([true, undefined]);
  },
);

test("who follows a link to nobody's page reads so", async () => {
  expect(await asking()("profile/home?uid=0")).toMatchObject({ success: false, msg: "用户不存在" });
});
