import type { Page } from "@playwright/test";
import { fingerOn } from "../finger";
import { expect, goBack, type Service, test } from "../journey";
import { requireTapForSound } from "../requireTapForSound";
import { fetchFrom } from "../service";

async function bindPhone(page: Page, service: Service, mobile: string) {
  await page.getByPlaceholder("请输入手机号").fill(mobile);
  await page.getByRole("button", { name: "发验证码" }).tap();
  await expect.poll(async () => (await service.call("inbox", { mobile })).length).toBe(1);
  await page.getByPlaceholder("请输入验证码").fill((await service.call("inbox", { mobile }))[0]?.code ?? "");
  await page.getByRole("button", { name: "下一步" }).tap();
}

async function upload(page: Page, button: string) {
  const choosing = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: button }).tap();
  await (await choosing).setFiles({ name: "me.png", mimeType: "image/png", buffer: await page.screenshot() });
}

/** Records a voice clip of at least a second, by holding the button. */
async function speak(page: Page) {
  const finger = await fingerOn(page);
  const button = page.getByRole("dialog").getByRole("button");
  await expect(button).toHaveText("按住录音");
  const { x, y } = (await button.boundingBox()) ?? { x: 0, y: 0 };
  await finger.down(x + 50, y + 50);
  await expect(page.getByText(/00:0[1-9]/)).toBeVisible();
  await finger.up();
  await expect(button).toBeHidden();
}

test("a new companion is led to the form for a skill, is refused, corrects it, and gets an order from another user", async ({
  service,
}) => {
  const ann = await service.person({ name: "桃桃乌龙" });
  const page = await ann.open();
  await page.getByRole("tab", { name: "我的" }).tap();
  await page.getByRole("button", { name: "资质认证" }).tap();
  const skill = page.getByRole("button", { name: /王者荣耀/ });
  await skill.tap();
  await bindPhone(page, service, "13700137099");
  await skill.tap();
  await expect(page.getByText("您现有的头像不清晰")).toBeVisible();
  await page.getByRole("button", { name: "确定" }).tap();
  await upload(page, "头像");
  await expect(page.getByRole("button", { name: "头像" }).locator("img[src*='upload/']")).toBeVisible();
  await goBack(page);
  await skill.tap();

  const submit = page.getByRole("button", { name: "提交" });
  await submit.tap();
  const refusal = page.getByText("请完善所有信息：游戏ID、等级、上传技能封面、录制技能语音、接单说明");
  const endOf = async () => (await refusal.boundingBox().then((box) => box && box.y + box.height)) ?? 9999;
  await expect.poll(endOf).toBeLessThan((await submit.boundingBox())?.y ?? 0); // the notice does not cover the button below
  await page.getByRole("button", { name: "游戏ID" }).tap();
  await page.getByRole("textbox").fill("桃桃不挑食");
  await page.getByRole("button", { name: "提交" }).tap();
  await page.getByRole("button", { name: /^等级/ }).tap();
  await page.getByRole("button", { name: "星耀" }).tap();
  await expect(page.getByRole("button", { name: /^等级/ })).toContainText("星耀");
  await page.reload(); // phones reload a page that was in the background for long
  await page.evaluate(requireTapForSound, { evenMuted: false });
  await page.getByRole("tab", { name: "我的" }).tap();
  await page.getByRole("button", { name: "资质认证" }).tap();
  await skill.tap();
  await expect(page.getByRole("button", { name: /^等级/ })).toContainText("星耀");
  await upload(page, "上传封面");
  await page.getByRole("button", { name: "录制技能语音" }).tap();
  await speak(page);
  await page.getByRole("button", { name: /语音/ }).tap();
  await page.getByRole("button", { name: "播放语音" }).tap();
  await expect.poll(() => page.evaluate(() => played)).toBe(1);
  await page.getByPlaceholder(/简单介绍/).fill("晚上八点以后，加微信约");
  const sending = page.waitForRequest(/account\/cert/);
  await page.getByRole("button", { name: "提交" }).dblclick();
  const sound = new URLSearchParams((await sending).postData() ?? "").get("audioBase64");
  await page.getByRole("button", { name: "审核中 王者荣耀" }).tap();
  await expect(page.getByText("请耐心等待结果")).toBeVisible();
  await service.call("judge", { uid: ann.uid });
  await goBack(page);

  await page.getByRole("button", { name: "不通过 王者荣耀" }).tap();
  await page.getByRole("button", { name: "提交" }).tap();
  await expect(page.getByText("没有作为任何更改，无需提交")).toBeVisible();
  await page.getByPlaceholder(/简单介绍/).fill("晚上八点以后都在");
  await page.getByRole("button", { name: "提交" }).tap();
  await expect(page.getByRole("button", { name: "审核中 王者荣耀" })).toBeVisible();
  await service.call("judge", { uid: ann.uid });

  await goBack(page);
  await page.getByRole("button", { name: "账号设置" }).tap();
  await expect(page.getByText("开启邀约")).toBeVisible();

  const ben = await service.person({ money: 100_000 });
  const his = await ben.open("/?gallery");
  const answering = his.waitForResponse(/profile\/skill\//);
  // Lists name a skill by this id, made of uid and skill.
  const offer = { uid: ann.uid, pid: 0, fromUid: ben.uid, id: `${BigInt(ann.uid) * 10n + 2n}` as const };
  await his.evaluate((offer) => void gallery.getManager("personaldata").openSkillScreen(offer), offer);
  const { data } = await (await answering).json();
  const stored = await fetchFrom(service.ports, `storage/${data.skill.audio.split(":")[0]}`);
  expect(Buffer.from(await stored.arrayBuffer()).toString("base64")).toBe(sound);
  await expect(his.getByText("晚上八点以后都在")).toBeVisible();
  await his.getByRole("button", { name: "图文聊天" }).tap();
  await his.getByRole("button", { name: "聊天", exact: true }).tap();
  await his.getByRole("button", { name: "不感兴趣" }).tap();
  await expect(his.getByText(/^王者荣耀33元$/)).toBeVisible();
  await goBack(his);
  await his.getByRole("button", { name: "邀约", exact: true }).tap();
  await expect(his.getByRole("button", { name: /^形式/ })).toContainText("图文聊天");
  await his.getByRole("button", { name: "立即邀约" }).tap();
  await expect(his.getByPlaceholder("请输入内容...")).toBeVisible();
});
