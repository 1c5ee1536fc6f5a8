/*
 * Delays chosen responses until the user has gone elsewhere, and checks that they then change
 * nothing he sees. Each case has the same order: hold a path, tap, make sure that the tap has
 * taken effect, move on, and let the response through. The first test covers menus, searches,
 * cards and calls, the second a change of account and an order.
 */
import type { Page } from "@playwright/test";
import { expect, goBack, test } from "../journey";

/** Holds back responses from `path` until the returned function is called. */
async function hold(page: Page, path: string) {
  // The promise's executor runs at once and replaces this empty function, so `answer` is ready
  // before the route is set.
  let answer = () => {};
  const held = new Promise<void>((done) => (answer = done));
  await page.route(path, (route) => held.then(() => route.continue()));
  // Listens from the start, so the response cannot be missed. The caller gets this promise and can
  // wait until the response has reached the page.
  const answered = page.waitForResponse(path);
  return () => {
    answer();
    return answered;
  };
}

test("a late response opens nothing once the user has moved on, and until then the button he tapped shows that it waits", async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ money: 1250 }), await service.person({ name: "阿哲" })];
  const page = await ann.open(`/image/${ben.uid}`);
  const more = page.getByRole("button", { name: "更多" });
  const answerMenu = await hold(page, "**/block/is/**");
  await more.click();
  await expect(more).toHaveAttribute("data-waits");
  await goBack(page);
  await answerMenu();

  const answerMatch = await hold(page, "**/match/match**");
  const looked = page.waitForRequest("**/match/match**");
  await page.getByRole("button", { name: /王者荣耀.*人在玩/ }).click();
  // The request must have left before the user moves on, or there would be no late response to
  // check.
  await looked;

  const answerCard = await hold(page, "**/cloud/shareparams/**");
  await page.getByRole("tab", { name: "我的" }).click();
  const share = page.getByRole("button", { name: "分享" });
  await share.click();
  await expect(share).toHaveAttribute("data-waits");
  await page.getByRole("button", { name: "钱包" }).click(); // other buttons still work
  // Money is given in hundredths: 1250 is shown as 12.50.
  await expect(page.getByText("12.50")).toBeVisible();
  await answerCard();
  await answerMatch();
  // Leaves out buttons inside inert parts, which the user cannot reach.
  await expect(page.locator("[data-waits]:not([inert] *)")).toHaveCount(0);
  // Gives a wrong dialog time to open. The count of 0 is true at first, so without this pause the
  // check would pass too early.
  await page.waitForTimeout(500);
  await expect(page.getByRole("dialog")).toHaveCount(0); // no late menu, card or match dialog

  await page.goto(`${service.address}/image/${ben.uid}`);
  await more.click();
  await page.getByRole("button", { name: "举报" }).click();
  await expect(page.getByRole("heading", { name: "举报", exact: true })).toBeVisible();
  await page.waitForTimeout(500);
  await expect(page.locator("[data-waits]:not([inert], [inert] *)")).toHaveCount(0); // the page has opened, so the button no longer waits

  await page.goto(`${service.address}/userChat/private/${ben.uid}`);
  const answerCall = await hold(page, "**/agora/channel/**");
  await page.getByRole("button", { name: "更多" }).last().click();
  const called = page.waitForRequest("**/agora/channel/**");
  await page.getByRole("button", { name: "语音通话" }).click();
  await called;
  await page.getByPlaceholder("请输入内容...").fill("在吗");
  // Set up before the answer is let through, since hanging up may follow it immediately.
  const hungUp = page.waitForRequest("**/agora/leavel**");
  await answerCall();
  await hungUp; // the client cancels the call, because the user has gone on writing
});

test("a user who cancels a change of account keeps his own, and one who leaves an order's form is not asked to pay", async ({
  service,
}) => {
  const safeMobile = "13700000477";
  const ann = await service.person({ name: "阿柚", safeMobile, money: 100 });
  // The second account has the same `safeMobile` as the first, and the settings offer it for a
  // change of account.
  const [, ben] = [await service.person({ name: "小号", safeMobile }), await service.person({ name: "小北" })];
  await service.call("learn", { uid: ben.uid, cid: 2, price: 1000 });
  const page = await ann.open("/setting?gallery");
  const answerLogin = await hold(page, "**/account/smallaccountlogin**");
  await page.getByRole("button", { name: "小号" }).click();
  await expect(page.getByText("请求中..")).toBeVisible();
  await goBack(page);
  await answerLogin();

  // The function runs inside the page and cannot see `ben`, so the id is handed over as an
  // argument.
  await page.evaluate((uid) => void gallery.getManager("order").openOrderScreen({ uid }), ben.uid);
  const answerOrder = await hold(page, "**/order/create**");
  await page.getByRole("button", { name: "立即邀约" }).click();
  await expect(page.getByRole("main").last().locator("> *").first()).toHaveCSS("pointer-events", "none"); // the form is locked
  await goBack(page);
  await answerOrder();
  await page.waitForTimeout(500);
  await expect(page.getByRole("dialog")).toHaveCount(0);
  // Also settles the first half of the test: the login was answered after the user went back, and
  // 阿柚 must still be the current account.
  await expect(page.locator("[data-current=true]")).toContainText("阿柚");
});
