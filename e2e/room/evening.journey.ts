import type { Page } from "@playwright/test";
import { expect, type Service, test } from "../journey";

declare const lines: RTCPeerConnection[];

/** Keeps the page's voice connections, to measure what can really be heard. */
function keepLines() {
  const made: RTCPeerConnection[] = [];
  const Real = RTCPeerConnection;
  Object.assign(window, {
    lines: made,
    RTCPeerConnection: class extends Real {
      constructor(options?: RTCConfiguration) {
        super(options);
        made.push(this);
      }
    },
  });
}

/** The sound energy that has reached this phone since its start. */
const heard = (page: Page) =>
  page.evaluate(async () => {
    let energy = 0;
    for (const line of lines) {
      for (const [, { type, totalAudioEnergy }] of await line.getStats()) energy += type === "inbound-rtp" ? totalAudioEnergy : 0;
    }
    return energy;
  });

async function logIn(service: Service, mobile: string) {
  const page = await service.guest();
  await page.addInitScript(keepLines);
  await page.reload();
  await page.getByRole("tab", { name: "我的" }).tap();
  await page.getByRole("button", { name: "手机号" }).tap();
  await page.frameLocator("iframe").getByText("其他方式登录").tap();
  await page.getByPlaceholder("输入手机号").fill(mobile);
  await page.getByRole("button", { name: "下一步" }).tap();
  await expect(page.getByText(`验证码已发送至 ${mobile}`)).toBeVisible();
  await page.keyboard.type((await service.call("inbox", { mobile }))[0]?.code ?? "");
  await expect(page.getByRole("tablist")).toBeVisible();
  return page;
}

async function write(page: Page, text: string) {
  await page.getByRole("button", { name: "发言" }).tap();
  await page.getByPlaceholder("说点什么...").fill(text);
  await page.keyboard.press("Enter");
}

test("two users log in, find a room, talk and write, look around meanwhile, and leave", async ({ service }) => {
  const host = await service.person({ name: "阿柚" });
  const { rid } = await service.call("room", { owner: host.uid, name: "今晚不早睡", type: "king" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  const people = [
    { name: "北岛", mobile: "13900139001" },
    { name: "小鹿", mobile: "13900139002" },
  ];
  for (const one of people) await service.person(one);
  const [ben, mia] = await Promise.all([logIn(service, "13900139001"), logIn(service, "13900139002")]);

  for (const page of [ben, mia]) {
    await page.getByRole("tab", { name: "广场" }).tap();
    await page.getByRole("listitem").filter({ hasText: "今晚不早睡" }).getByRole("button").tap();
    await expect(page.getByRole("heading", { name: "今晚不早睡" })).toBeVisible();
  }

  await ben.getByRole("button", { name: "1号麦" }).tap();
  await expect(mia.getByRole("button", { name: "1号麦" })).toContainText("北岛");
  await expect.poll(() => heard(mia)).toBeGreaterThan(0);
  await write(mia, "听得到，很清楚");
  await expect(ben.getByRole("log")).toContainText("小鹿：听得到，很清楚");

  await ben.getByRole("button", { name: "返回" }).tap();
  await ben.getByRole("tab", { name: "发现" }).tap();
  const before = await heard(mia);
  await expect.poll(() => heard(mia)).toBeGreaterThan(before);
  await ben.getByRole("button", { name: /^回到/ }).tap();
  await write(ben, "我回来了");
  await expect(mia.getByRole("log")).toContainText("北岛：我回来了");

  for (const page of [ben, mia]) {
    await page.getByRole("button", { name: "返回" }).tap();
    await page.getByRole("button", { name: "离开房间" }).tap();
  }
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([host.uid]);
});
