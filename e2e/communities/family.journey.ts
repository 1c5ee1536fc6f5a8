import type { Page } from "@playwright/test";
import sharp from "sharp";
import { expect, goBack, type Person, type Service, test } from "../journey";

const cover = () =>
  sharp({ create: { width: 600, height: 400, channels: 3, background: "#9956d4" } })
    .jpeg()
    .toBuffer();

async function fill(page: Page, row: string, text: string) {
  await page.getByRole("button", { name: row }).click();
  await page.getByRole("textbox").fill(text);
  await page.getByRole("button", { name: "提交" }).click();
  await expect(page.getByRole("button", { name: row })).toContainText(text);
}

async function write(page: Page, text: string) {
  await page.getByPlaceholder("请输入内容...").fill(text);
  await page.getByRole("button", { name: "发送", exact: true }).click();
}

const confirm = (page: Page) => page.getByRole("button", { name: "确定" }).click();
const openChat = (page: Page, service: Service, id: string) => page.goto(`${service.address}/userChat/group/${id}/x`);

test("a user founds a family, two others find it, join it and manage it, and one who has left gets no more messages", async ({
  service,
}) => {
  const ann = await service.person({ name: "阿柚", title: 3, idcard: 3 });
  const [ben, cem] = [
    await service.person({ name: "北岛听风", sex: 1, idcard: 3 }),
    await service.person({ name: "小兔几", sex: 2 }),
  ];
  await service.call("relation", { uid: ben.uid, act: "befriend", to: cem.uid });

  // Delays the response, so that the menu opens before all its entries are known.
  await service.call("fault", { path: "home/friendnew", delay: 2000 });
  const annPage = await ann.open();
  await annPage.getByRole("tab", { name: "聊天" }).click();
  await annPage.getByRole("button", { name: "选择操作" }).click();
  await annPage.getByRole("button", { name: "创建家族" }).click();
  await fill(annPage, "家族名称", "NITE");
  await fill(annPage, "家族标题", "夜猫子收留所");
  const chooser = annPage.waitForEvent("filechooser");
  await annPage.getByRole("button", { name: "家族封面" }).click();
  await (await chooser).setFiles({ name: "a.jpg", mimeType: "image/jpeg", buffer: await cover() });
  await annPage.getByRole("checkbox").check();
  await expect(annPage.getByRole("button", { name: "家族封面" }).locator("img[src*=upload]")).toBeVisible();
  await annPage.getByRole("button", { name: "完成" }).click();
  await expect(annPage.getByText("「阿柚」创建了家族")).toBeVisible();
  await write(annPage, "有人吗");
  const [, id = ""] = /group\/(\d+)/.exec(annPage.url()) ?? [];

  const benPage = await ben.open();
  await benPage.getByRole("tab", { name: "聊天" }).click();
  await benPage.getByRole("button", { name: "选择操作" }).click();
  await benPage.getByRole("button", { name: "创建家族" }).click();
  // Ben's identity is verified, so only the title is missing.
  await expect(benPage.getByText("开通贵族后即可创建家族", { exact: true })).toBeVisible();
  await benPage.getByRole("button", { name: "取消" }).click();
  await benPage.getByRole("tab", { name: "广场" }).click();
  await benPage.getByRole("button", { name: "搜索" }).click();
  await benPage.getByPlaceholder("搜索ID/昵称").fill("夜猫子");
  await benPage.getByRole("button", { name: "加入" }).click();
  await benPage.getByRole("button", { name: "申请加入" }).click();
  await confirm(benPage);
  await expect(benPage.getByRole("button", { name: "取消申请" })).toBeVisible();

  await annPage.goto(service.address);
  await annPage.getByRole("tab", { name: "聊天" }).click();
  await annPage.getByText("有人申请加入本家族～").click();
  await annPage.getByRole("button", { name: "同意" }).click();
  await expect(annPage.getByText("暂无新的申请")).toBeVisible();
  await goBack(annPage);
  await expect(annPage.getByText("有人申请加入本家族～")).toBeHidden();

  await openChat(benPage, service, id);
  await expect(benPage.getByText("「北岛听风」加入了家族")).toBeVisible();
  await expect(benPage.getByText("有人吗")).toBeHidden(); // the message was written before Ben joined
  await write(benPage, "我带个朋友来");

  await benPage.getByRole("button", { name: "群资料" }).click();
  await benPage.getByRole("button", { name: "邀请" }).click();
  await benPage.getByRole("article").filter({ hasText: "小兔几" }).getByRole("button", { name: "邀请" }).click();
  await expect(benPage.getByText("已发送")).toBeVisible();
  const cemPage = await cem.open(`/userChat/private/${ben.uid}/x`);
  await cemPage.getByText("夜猫子收留所").first().click();
  await cemPage.getByRole("button", { name: "申请加入" }).click();
  await confirm(cemPage);
  await expect(cemPage.getByRole("button", { name: "取消申请" })).toBeVisible();

  // The founder lets members manage the family, and one of them accepts the next applicant.
  await openChat(annPage, service, id);
  await expect(annPage.getByText("我带个朋友来")).toBeVisible();
  await annPage.getByRole("button", { name: "群资料" }).click();
  await annPage.getByRole("button", { name: "家族管理" }).click();
  await annPage.getByRole("switch", { name: "允许家族成员管理" }).click();
  await annPage.getByRole("button", { name: "返回" }).last().click();
  await expect(annPage.getByText("是否保存设置")).toBeVisible();
  await confirm(annPage);
  await expect(annPage.getByText("资料更新成功")).toBeVisible();
  await goBack(benPage);
  await benPage.getByRole("button", { name: "新的申请" }).click();
  await benPage.getByRole("button", { name: "同意" }).click();
  await expect(benPage.getByText("暂无新的申请")).toBeVisible();

  await openChat(cemPage, service, id);
  await expect(cemPage.getByText("「小兔几」加入了家族")).toBeVisible();
  await cemPage.getByRole("button", { name: "群资料" }).click();
  await cemPage.getByRole("button", { name: "退出家族" }).click();
  await confirm(cemPage);
  await expect(cemPage.getByText("「小兔几」退出了家族")).toBeVisible();
  await annPage.getByRole("button", { name: "解散家族" }).click();
  await confirm(annPage);
  await expect(annPage.getByText("家族已解散")).toBeVisible();
  await openChat(benPage, service, id);
  await expect(benPage.getByText("家族已解散")).toBeVisible();
  await expect(cemPage.getByText("家族已解散")).toBeHidden();
});

/** Creates a family led by the first person, with a first message. Returns its id. */
async function familyOf(service: Service, ann: Person, members: Person[]) {
  const uids = members.map(({ uid }) => uid);
  await service.call("group", {
    id: 900_321,
    name: "晚风",
    prefix: "WIND",
    icon: "place/18.webp",
    owner: ann.uid,
    members: uids,
  });
  await service.call("message", { from: ann.uid, to: { group: 900_321 }, content: "开张啦" });
  return 900_321;
}

test("a member whom a manager has silenced reads so in the family's chat, and writes again once that is lifted", async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  const id = await familyOf(service, ann, [ben]);
  const [annPage, benPage] = [await ann.open(), await ben.open(`/userChat/group/${id}/x`)];
  await write(benPage, "哈哈哈哈");
  await openChat(annPage, service, `${id}`);
  await expect(annPage.getByText("哈哈哈哈")).toBeVisible();
  await annPage.getByRole("button", { name: "群资料" }).click();
  await annPage.getByRole("button", { name: "成员列表" }).click();
  await annPage.getByRole("button", { name: "北岛听风" }).click();
  const muting = annPage.getByRole("button", { name: "禁言" });
  await muting.click();
  await service.call("fault", { path: "fleet/forbidden", answer: "cut", times: 1 }); // only the response gets lost
  await annPage.getByRole("button", { name: "2小时", exact: true }).click();
  await expect(muting).toContainText(/\d{4}-\d\d-\d\d/);
  const silenced = benPage.getByRole("button", { name: /^你已被禁言至 \d{4}-\d\d-\d\d \d\d:\d\d$/ });
  await expect(silenced).toBeVisible();
  await benPage.getByRole("button", { name: "群资料" }).click();
  await benPage.getByRole("button", { name: "新的申请" }).click();
  await expect(benPage.getByText("只有管理员可以进行此操作")).toBeVisible();
  await goBack(benPage);
  await goBack(benPage);
  await muting.click();
  await annPage.getByRole("button", { name: "解除禁言" }).click();
  await expect(muting).toContainText("未禁言");
  await expect(silenced).toBeHidden();
  await write(benPage, "谢谢");
  await expect(benPage.getByText("谢谢")).toBeVisible();

  await annPage.getByRole("button", { name: "移出本家族" }).click();
  await confirm(annPage);
  await expect(annPage.getByText("(1/1000)")).toBeVisible();
  await expect(annPage.getByRole("article")).toHaveCount(1);
  await expect(benPage.getByRole("button", { name: "你不在这个家族中" })).toBeVisible();
  await expect(benPage.getByRole("heading", { name: "晚风" })).toBeVisible();
});

test("a user who looks at a family's members sees one leave", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  const id = await familyOf(service, ann, [ben]);
  const [annPage, benPage] = [await ann.open(`/userChat/group/${id}/x`), await ben.open(`/userChat/group/${id}/x`)];
  await annPage.getByRole("button", { name: "群资料" }).click();
  await annPage.getByRole("button", { name: "成员列表" }).click();
  await expect(annPage.getByText("(2/1000)")).toBeVisible();
  await benPage.getByRole("button", { name: "群资料" }).click();
  await benPage.getByRole("button", { name: "退出家族" }).click();
  await confirm(benPage);
  await expect(annPage.getByText("(1/1000)")).toBeVisible();
});

test("a founder's open page shows who wants to join, and the applicant's page that he was refused", async ({ service }) => {
  const [ann, cem] = [await service.person(), await service.person({ name: "小兔几" })];
  const groupId = await familyOf(service, ann, []);
  const [annPage, cemPage] = [await ann.open("/?gallery"), await cem.open("/?gallery")];
  await annPage.evaluate((groupId) => void gallery.getManager("fleet").openFleetValidScreen({ groupId }), groupId);
  await cemPage.evaluate((groupId) => void gallery.getManager("fleet").openFleetSettingScreen({ groupId }), groupId);
  await expect(annPage.getByText("暂无新的申请")).toBeVisible();
  await cemPage.getByRole("button", { name: "申请加入" }).click();
  await confirm(cemPage);
  await expect(cemPage.getByRole("button", { name: "取消申请" })).toBeVisible();
  await annPage.getByRole("button", { name: "拒绝" }).click();
  await expect(cemPage.getByRole("button", { name: "申请加入" })).toBeVisible();
});
