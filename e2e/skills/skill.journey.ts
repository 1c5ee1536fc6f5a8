import { expect, test } from "../journey";

test("a companion reads what an anonymous buyer says of his order, but not who that is", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "小北" })];
  await service.call("learn", { uid: ben.uid, cid: 2, price: 1000, description: "不催不吼" });
  await service.call("booking", { buyer: ann.uid, companion: ben.uid, state: "service_complete" });
  const his = await ben.open(`/skill/${ben.uid}/2`);
  await his.getByRole("button", { name: /图文聊天/ }).tap();
  await expect(his.getByText("还没有评论")).toBeVisible();

  const hers = await ann.open();
  for (const label of ["资料一致", "服务态度", "过程体验"])
    await hers.getByRole("group", { name: label }).getByRole("button", { name: "5" }).tap();
  await hers.getByRole("button", { name: "有耐心" }).tap();
  await hers.getByText("匿名评论").tap();
  await hers.getByRole("button", { name: "提交" }).tap();
  await expect(hers.getByRole("button", { name: "提交" })).toHaveCount(0);
  await his.reload(); // a push at this time would reveal who wrote the rating, so there is none
  await his.getByRole("button", { name: /图文聊天 10元\/局 1次/ }).tap();
  await expect(his.getByText("匿名用户")).toBeVisible();
  await expect(his.getByText("评论(1)")).toBeVisible();
  await service.call("booking", { buyer: ann.uid, companion: ben.uid, state: "service_complete" });
  await expect(his.getByRole("button", { name: /图文聊天 10元\/局 2次/ })).toHaveAttribute("aria-pressed", "true");

  const page = await service.guest(`/skill/${ben.uid}/2`); // a logged-in user's page would repeat the lost request by itself
  await expect(page.getByText("还没有评论")).toBeVisible();
  const votes = "**/order/getSkillVote*"; // only this page's requests: the companion's own page may load again, too
  await page.route(votes, (route) => route.abort());
  await page.getByRole("button", { name: /图文聊天/ }).tap();
  await expect(page.getByText("点击重试")).toBeVisible();
  await page.unroute(votes);
  await page.getByText("点击重试").tap();
  await expect(page.getByText("匿名用户")).toBeVisible();
  await page.getByRole("button", { name: "评分" }).first().tap();
  await expect(page.getByText("100.0%")).toBeVisible();
});
