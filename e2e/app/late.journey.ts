import type { Page } from "@playwright/test";
import { back, expect, test } from "../journey";

/** Holds back what the service answers there. */
async function hold(page: Page, path: string) {
  let answer = () => {};
  const held = new Promise<void>((done) => (answer = done));
  await page.route(path, (route) => held.then(() => route.continue()));
  const answered = page.waitForResponse(path);
  return () => {
    answer();
    return answered;
  };
}

test("what comes late opens nothing over what its user does by then, and until then his tap shows that it works", async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ money: 1250 }), await service.person({ name: "阿哲" })];
  const page = await ann.open(`/image/${ben.uid}`);
  const more = page.getByRole("button", { name: "更多" });
  const answerMenu = await hold(page, "**/block/is/**");
  await more.click();
  await expect(more).toHaveAttribute("data-waits");
  await back(page);
  await answerMenu();

  const answerCard = await hold(page, "**/cloud/shareparams/**");
  await page.getByRole("tab", { name: "我的" }).click();
  const share = page.getByRole("button", { name: "分享" });
  await share.click();
  await expect(share).toHaveAttribute("data-waits");
  await page.getByRole("button", { name: "钱包" }).click(); // it answers meanwhile
  await expect(page.getByText("12.50")).toBeVisible();
  await answerCard();
  await expect(page.locator("[data-waits]:not([inert] *)")).toHaveCount(0);
  await page.waitForTimeout(500);
  await expect(page.getByRole("dialog")).toHaveCount(0); // neither the menu nor the card
});
