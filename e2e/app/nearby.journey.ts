import type { Request } from "@playwright/test";
import { expect, test } from "../journey";

test("a user who shares his location sees people nearby, and filters them", async ({ service }) => {
  const me = await service.person({ name: "我", sex: 2 });
  const page = await me.open();
  await page.getByRole("tab", { name: "发现" }).click();
  await page.getByRole("button", { name: "附近" }).click();
  const allow = page.getByRole("button", { name: "去打开" });
  await page.context().grantPermissions(["geolocation"]);
  await allow.click(); // no position is available yet
  await expect(page.getByText("获取地理位置失败")).toBeVisible();
  await page.getByRole("button", { name: "取消" }).click();

  await page.context().setGeolocation({ longitude: 114.06, latitude: 22.54 });
  const people = page.getByRole("article");
  await allow.click();
  await expect(people.first()).toContainText(/\dk?m/);

  const choose = async (whom: string, sex: number) => {
    const isIt = (asked: Request) => asked.url().includes("home/nearby") && !!asked.postData()?.includes(`sex=${sex}`);
    const answer = page.waitForRequest(isIt);
    await page.getByRole("button", { name: "筛选" }).click();
    await page.getByRole("button", { name: whom }).click();
    return new URLSearchParams((await answer).postData() ?? "");
  };
  const asked = await choose("只看男生", 1);
  expect(asked.get("cityCode")).toBe("0755");
  await expect(people.first()).toBeVisible();

  const first = people.first();
  await first.getByRole("button", { name: /^关注/ }).click();
  await expect(first.getByRole("button", { name: /聊天|聊/ })).toBeVisible();

  await people.filter({ hasText: "求约玩" }).first().getByRole("button").first().click();
  await expect(page.getByRole("button", { name: "邀约", exact: true })).toBeVisible();
});
