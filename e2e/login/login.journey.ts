/*
 * Walks through the ways into an account: by phone code, by an outside login, and through the
 * profile steps that a new user has to finish. The tests read the codes from the service's inbox
 * and let the service lose or delay single answers, so that they can check what the app keeps when
 * a page closes, a response gets lost or an entry is refused. Most of them start as a guest, and
 * the last one with a person whose profile is still empty.
 */
import { expect, type Service, test } from "../journey";

/**
 * Takes the first message, which must be the newest one, because a test also asks for the code
 * after a resend. Call it only once the page says that the code was sent: with an empty inbox it
 * returns an empty text, and nothing would be typed.
 */
const codeFor = async (service: Service, mobile: string) => (await service.call("inbox", { mobile }))[0]?.code ?? "";

test("a new user logs in by phone code, fills in his profile, and returns to where he was", {
  tag: ["@plain", "@native"],
}, async ({ service, native }) => {
  const page = await service.guest();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("button", { name: "手机号" }).click();
  // Only the web version shows the operator's page in an iframe, which has to be left for the
  // phone number form.
  if (!native) await page.frameLocator("iframe").getByText("其他方式登录").click();
  // Typed with spaces, as people write it; the service knows the number without them.
  await page.getByPlaceholder("输入手机号").fill("137 0013 7001");
  await page.getByRole("button", { name: "下一步" }).click();

  const sent = page.getByText("验证码已发送至 13700137001");
  await expect(sent).toBeVisible();
  const code = await codeFor(service, "13700137001");
  // Certain to be wrong, whatever the real code is.
  await page.keyboard.type(code === "1111" ? "2222" : "1111");
  await expect(page.getByText("验证码错误", { exact: true })).toBeVisible();
  await page.getByLabel("请输入验证码").click();
  // Has to be set before typing, because the last digit submits the code without a button.
  await service.call("fault", { path: "account/login", answer: "cut" });
  await page.keyboard.type(code);
  await page.getByRole("button", { name: "重新发送" }).click(); // the first code is used up, because only the response got lost
  await expect(sent).toBeVisible();
  await page.keyboard.type(await codeFor(service, "13700137001"));

  await expect(page.getByRole("heading", { name: "头像与昵称" })).toBeFocused(); // for screen readers
  // Starts waiting before the click that opens the file chooser, or the event could be missed.
  const choosing = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: "请选择一张照片作为头像" }).click();
  await (await choosing).setFiles({ name: "me.png", mimeType: "image/png", buffer: await page.screenshot() });
  await expect(page.locator("img[src*='upload/']")).toBeVisible();
  // This name and the inviter's ID below are both refused, but only when the last step sends the
  // whole profile.
  await page.getByPlaceholder("请输入昵称").fill("系统通知");
  await page.getByPlaceholder("邀请人ID").fill("没有这个人");
  await page.getByRole("button", { name: "下一步" }).click();
  await page.getByRole("button", { name: "女生" }).click();
  await page.getByRole("button", { name: "下一步" }).click();
  await page.getByLabel("我的生日").fill("20010521");
  // Twelve characters for the user, but 24 UTF-16 units in JavaScript. The stored name must equal
  // it in full, so nothing on the way may cut it by length.
  const name = "🌟".repeat(12);
  // Each round expects one refusal, which leads back to the first step with the field at fault in
  // focus, corrects that field, and goes through all steps again. The first round replaces the
  // name, and the second empties the inviter's ID, which is optional.
  for (const [refusal, field, text] of [
    ["不能使用官方账号的昵称", "请输入昵称", name],
    ["邀请人ID不存在", "邀请人ID", ""],
  ] as const) {
    await expect(page.getByText(refusal)).toBeVisible();
    await expect(page.getByPlaceholder(field)).toBeFocused();
    await page.getByPlaceholder(field).fill(text);
    await page.getByRole("button", { name: "下一步" }).click();
    await page.getByRole("button", { name: "下一步" }).click(); // earlier steps keep what the user has entered
    await page.getByRole("button", { name: "完成" }).click();
  }
  await page.getByRole("button", { name: "狼人杀" }).click();
  await page.getByRole("button", { name: "确定" }).click();

  await expect(page.getByRole("tab", { name: "聊天" })).toHaveAttribute("aria-selected", "true");
  await expect(page).toHaveURL(/\/$/);
  const people = await service.call("people", {});
  // Compares with what the service has stored: the eight digits typed above have become a date
  // with dashes, and the picture an uploaded file.
  expect(people.find((one) => one.mobile === "13700137001")).toMatchObject({
    name,
    sex: 2,
    birthday: "2001-05-21",
    icon: expect.stringMatching(/^upload\//),
    role: 1,
  });
});

test("a user whose page is closed and reloaded while he reads his code can still enter it", async ({ service }) => {
  const page = await service.guest();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("button", { name: "手机号" }).click();
  await page.frameLocator("iframe").getByText("其他方式登录").click();
  await page.getByPlaceholder("输入手机号").fill("13700137002");
  const next = page.getByRole("button", { name: "下一步" });
  await next.click();
  const sent = page.getByText("验证码已发送至 13700137002");
  await expect(sent).toBeVisible();

  // Loads the app anew, as after closing it. The login starts over, but the number is still filled
  // in.
  await page.goto(service.address);
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("button", { name: "手机号" }).click();
  await page.frameLocator("iframe").getByText("其他方式登录").click();
  await expect(page.getByPlaceholder("输入手机号")).toHaveValue("13700137002");
  await next.click();
  await expect(sent).toBeVisible();

  await page.reload();
  await expect(sent).toBeVisible();
  await expect(page.getByRole("button", { name: /重新发送（\d+s）/ })).toBeDisabled();
  // Asking again for the same number sent no second message, so the code the user is reading stays
  // the right one.
  expect(await service.call("inbox", { mobile: "13700137002" })).toHaveLength(1);
  await page.keyboard.type(await codeFor(service, "13700137002"));
  await expect(page.getByRole("heading", { name: "头像与昵称" })).toBeVisible();
  // Somebody who is logged in has no use for the code page, and is sent to the start page.
  await page.goto(new URL("/loginVerify", service.address).href);
  await expect(page).toHaveURL(/\/$/);
});

test("a guest who follows a link to a chat gets there by logging in, and sees no error", async ({ service }) => {
  // The first person only has to exist, so that the login finds a complete profile and goes
  // straight to the chat.
  const [, ben] = [await service.person({ mobile: "13700137003" }), await service.person({ name: "橘子汽水" })];
  const page = await service.guest();
  const errors: Error[] = [];
  // Listens before the first navigation, so that errors during loading count too.
  page.on("pageerror", (error) => errors.push(error));
  await page.goto(`${service.address}/userChat/private/${ben.uid}`);
  await page.getByRole("button", { name: "手机号" }).click();
  await page.frameLocator("iframe").getByText("其他方式登录").click();
  await page.getByPlaceholder("输入手机号").fill("13700137003");
  await page.getByRole("button", { name: "下一步" }).click();
  await expect(page.getByText("验证码已发送至 13700137003")).toBeVisible();
  await page.keyboard.type(await codeFor(service, "13700137003"));
  await expect(page.getByText("橘子汽水")).toBeVisible();
  // The slash after the uid is not part of the link opened above, so this matches only once the
  // app has moved on to its own address for the chat.
  await expect(page).toHaveURL(new RegExp(`/userChat/private/${ben.uid}/`));
  expect(errors).toEqual([]);
});

test("a forged response of an outside login logs nobody in, and a real one does", async ({ service }) => {
  const page = await service.guest();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("button", { name: "微信" }).click();
  await page.frameLocator("iframe").getByText("模拟伪造回应").click();
  await expect(page.getByText("授权信息无效，请重新登录")).toBeVisible();
  // The refusal also closes the choice of logins, so the next attempt starts from the tab again.
  await expect(page.getByText("选择登录方式")).toHaveCount(0);

  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("button", { name: "QQ" }).click();
  await page.frameLocator("iframe").getByText("同意").click();
  // The outside account is new here, so a successful login shows as the first profile step.
  await expect(page.getByRole("heading", { name: "头像与昵称" })).toBeVisible();
});

test("a new user whose app closes before the last step finds that step again, and his welcome gifts after it", async ({
  service,
}) => {
  const page = await (await service.person({ name: "", role: 0 })).open();
  await page.getByPlaceholder("请输入昵称").fill("小星星");
  await page.getByRole("button", { name: "下一步" }).click();
  await page.getByRole("button", { name: "女生" }).click();
  await page.getByRole("button", { name: "下一步" }).click();
  // Loses the answer to the profile, so the app cannot know that it was saved.
  await service.call("fault", { path: "account/profile", answer: "cut" });
  // Waits from before the click, so that a fast answer is not missed. The page may only be loaded
  // anew once this request is over.
  const answered = page.waitForResponse(/account\/profile/);
  await page.getByRole("button", { name: "跳过" }).click();
  await answered;
  const last = page.getByRole("heading", { name: "选择你关注的内容" });
  await service.call("fault", { path: "account/sync", delay: 3000 }); // delays the current profile, so that the app starts with the stored, incomplete one
  // Goes over the two characters of the text, so the app starts twice. The step must still be
  // there the second time, and not be used up by being shown once.
  for (const _ of "12") {
    await page.goto(service.address);
    await expect(last).toBeVisible();
  }
  // Leaving the last step without a choice also leads on to the gifts.
  await page.getByRole("button", { name: "返回" }).click();
  await expect(page.getByRole("heading", { name: "新人礼包" })).toBeVisible();
});
