import type { Page } from "@playwright/test";

/** Presses what leads to a payment app. That comes in a window of its own. */
export async function openPayApp(page: Page, button: string | RegExp): Promise<Page> {
  const [app] = await Promise.all([page.waitForEvent("popup"), page.getByRole("button", { name: button }).click()]);
  return app;
}

/** Pays there, or lets Alipay say who he is, or does not. The window closes by itself, which a real tap might not outlive. */
export async function answerPayApp(app: Page, answer: "确认付款" | "取消" | "确认" | "返回" = "确认付款") {
  const button = app.getByRole("button", { name: answer });
  await Promise.all([app.waitForEvent("close"), button.evaluate((control: HTMLElement) => control.click())]);
}

/** Without a screen no browser tells that its user is back. */
export const comeBack = (page: Page) => page.evaluate(() => dispatchEvent(new Event("focus")));
