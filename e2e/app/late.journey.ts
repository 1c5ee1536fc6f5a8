import type { Page } from "@playwright/test";
import { back, expect, test } from "../journey";

/** Holds back what the service answers there, until its user has gone on. */
async function hold(page: Page, path: string) {
  let answer = () => {};
  const held = new Promise<void>((done) => (answer = done));
  const asked = page.waitForRequest(path);
  await page.route(path, (route) => held.then(() => route.continue()));
  const answered = page.waitForResponse(path);
  const answerNow = () => {
    answer();
    return answered;
  };
  return { asked, answer: answerNow };
}

test("what comes late opens nothing over what its user does by then, and until then his tap shows that it works", async ({
  service,
}) => {
  const [ann, owner] = [await service.person({ name: "安安" }), await service.person({ name: "阿哲" })];
  const page = await ann.open(`/image/${owner.uid}`);
  const menu = page.getByRole("button", { name: "更多" });
  const offers = page.getByRole("button", { name: "举报" });
  const state = await hold(page, "**/block/is/**");
  await menu.click();
  await expect(menu).toHaveAttribute("data-waits");
  await page.screenshot({ path: "/tmp/q/late-menu.png" });
  await back(page);
  await state.answer();
  await expect(page.locator("[data-waits]")).toHaveCount(0);
  await page.waitForTimeout(500);
  await expect(offers).toHaveCount(0);
});
