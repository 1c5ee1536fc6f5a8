import { setAway } from "../away";
import { expect, test } from "../journey";

const friends = async (service: import("../service").Service) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  return { ann, ben, toBen: `/userChat/private/${ben.uid}/x`, toAnn: `/userChat/private/${ann.uid}/x` };
};

test("an accepted invitation and an answered question change on both phones, and stay so after a reload", {
  tag: "@native",
}, async ({ service }) => {
  const { ann, ben, toBen, toAnn } = await friends(service);
  const [annPage, benPage] = [await ann.open(toBen), await ben.open(toAnn)];
  await service.call("gesture", { from: ann.uid, to: ben.uid, kind: "game" });
  await expect(annPage.getByText("等待对方中...")).toBeVisible();
  await benPage.getByRole("button", { name: "接受" }).tap();
  await annPage.getByRole("button", { name: "关闭" }).tap(); // closes Ann's game lobby, or else Ben's lobby would wait for her
  for (const page of [annPage, benPage]) {
    await expect(page.getByText("已接受")).toBeVisible();
    await expect(page.getByText("「北岛听风」接受了游戏邀请")).toBeVisible();
  }
  await service.call("gesture", { from: ann.uid, to: ben.uid, kind: "question" });
  await benPage.getByRole("button", { name: /^B\. / }).tap();
  await expect(annPage.getByText(/^答B\./)).toBeVisible();
  for (const page of [annPage, benPage]) {
    await page.reload();
    await expect(page.getByText("已接受")).toBeVisible();
  }
  await expect(benPage.getByRole("button", { name: /^B\. / })).toHaveAttribute("aria-pressed", "true");
});

test("an invitation that expired while the phone slept is shown as expired when it wakes", async ({ service }) => {
  const { ann, ben, toAnn } = await friends(service);
  const page = await ben.open(toAnn);
  await service.call("gesture", { from: ann.uid, to: ben.uid, kind: "game" });
  await expect(page.getByRole("button", { name: "接受" })).toBeVisible();
  await setAway(page, true);
  await page.clock.setSystemTime(Date.now() + 61_000);
  await setAway(page, false);
  await expect(page.getByText("已过期")).toBeVisible({ timeout: 20_000 });
});

test("gifts in a chat play once and one after another, and a broken one does not stop the next", async ({ service }) => {
  const { ann, ben, toAnn } = await friends(service);
  const page = await ben.open(toAnn);
  const watch = () =>
    page.evaluate(() => {
      const seen: string[] = [];
      Object.assign(window, { seen });
      new MutationObserver((changes) => {
        for (const { addedNodes } of changes)
          for (const node of addedNodes)
            if (node instanceof HTMLElement && node.dataset.gift && node.closest("[data-place=shown]"))
              seen.push(node.dataset.gift);
      }).observe(document.body, { childList: true, subtree: true });
    });
  const seen = () => page.evaluate(() => (window as unknown as { seen: string[] }).seen);
  await expect(page.getByPlaceholder("请输入内容...")).toBeVisible();
  await watch();
  const give = (good: number) => service.call("gesture", { from: ann.uid, to: ben.uid, kind: "gift", good });
  await give(1);
  const broken = { type: "gift", giftId: 404, giftSize: 9, giftWithEnd: 0, giftName: "空盒子", giftNum: 1 };
  await service.call("message", { from: ann.uid, to: ben.uid, content: { content: "x", extra: JSON.stringify(broken) } });
  await give(3);
  const emote = { type: "gif", icon: "gif.3.gif" };
  await service.call("message", { from: ann.uid, to: ben.uid, content: { content: "x", extra: JSON.stringify(emote) } });
  const kind = (picture: HTMLImageElement) => fetch(picture.src).then(async (answer) => (await answer.blob()).type);
  const still = page.locator("article img[src^=blob]"); // a still picture, for reduced motion
  await expect.poll(() => still.evaluate(kind)).toBe("image/png");
  await expect.poll(seen).toEqual(["1", "404", "3"]);
  await expect(page.locator("[data-gift]")).toHaveCount(0);

  await page.reload();
  await watch();
  await page.getByRole("button", { name: /奶茶/ }).tap();
  await expect.poll(seen).toEqual(["3"]);

  await page.getByRole("button", { name: "阿柚" }).last().tap();
  await give(1);
  await expect(page.getByText("玫瑰")).toHaveCount(2);
  await page.getByRole("button", { name: "返回" }).last().tap();
  await expect.poll(seen).toEqual(["3", "1"]);
});

test("the help desk answers, calls a human agent and asks for a rating", async ({ service }) => {
  const me = await service.person();
  const page = await me.open("/userChat/private/100000016/x");
  const ask = async (text: string) => {
    await page.getByPlaceholder("请输入内容...").fill(text);
    await page.getByRole("button", { name: "发送" }).click();
  };
  await ask("充值没到账");
  await expect(page.getByRole("article").filter({ hasText: "一分钟内增加" })).toBeVisible();
  await page.getByRole("button", { name: "怎么充值？" }).tap();
  await expect(page.getByRole("article").filter({ hasText: "再选微信或支付宝付款" })).toBeVisible();
  await ask("我家的猫丢了");
  await page.getByRole("button", { name: "转人工服务" }).tap();
  await expect(page.getByText(/我是客服小鹿/)).toBeVisible();
  for (const text of ["还是没到", "没有了"]) {
    await ask(text);
    await expect(page.getByText(text, { exact: true })).toBeVisible();
    await service.call("live", { ms: 63_000 });
  }
  await page.getByRole("button", { name: "满意", exact: true }).tap();
  await expect(page.getByText("您已评价：满意")).toBeVisible();
  await page.reload();
  await expect(page.getByText("您已评价：满意")).toBeVisible();
});

test("a companion's skill opens an order; a companion agrees to an order in a chat, and takes another in its room", async ({
  service,
}) => {
  const me = await service.person({ role: 3 });
  const companion = 110000007;
  await service.call("gesture", { from: companion, to: me.uid, kind: "order" });
  const page = await me.open("/?gallery");
  await page.evaluate((targetId) => {
    const openOrderScreen = async (order: object) => void (document.title = JSON.stringify(order));
    gallery.registerManager("order", { openOrderScreen });
    gallery.stack.push("/userChat", { type: "private", targetId, title: "" });
  }, companion);
  await page.getByRole("button", { name: "技能", exact: true }).tap();
  await page.getByRole("button", { name: "王者荣耀", exact: true }).tap();
  await expect(page).toHaveTitle(new RegExp(`"uid":${companion},"pid":[1-9]`));
  await page.getByRole("button", { name: "同意" }).tap();
  await expect(page.getByText("您已同意")).toBeVisible();
  await page.goto(`${service.address}/userChat/private/100000014/x`);
  await expect(page.getByText(/邀约: .*已开始服务/)).toBeVisible();

  const boss = await service.person({ name: "老板" });
  const host = await service.person();
  const { rid } = await service.call("room", { owner: host.uid, types: "order", reception: 1, paier: 1 });
  await service.call("dispatch", { boss: boss.uid, rid });
  await page.goto(`${service.address}/userChat/private/100000021/x`);
  await page.getByRole("button", { name: /待抢单/ }).tap();
  await expect(page).toHaveURL(new RegExp(`/room/${rid}`));
});
