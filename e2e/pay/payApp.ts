import type { Page } from "@playwright/test";

/** Presses a button that opens a payment app, and returns the app's window. */
export async function openPayApp(page: Page, button: string | RegExp): Promise<Page> {
  const [app] = await Promise.all([page.waitForEvent("popup"), page.getByRole("button", { name: button }).click()]);
  return app;
}

/** Pays, cancels or confirms the identity in a payment app. Clicks by a script, because the click closes the app's window. */
export async function answerPayApp(app: Page, answer: "确认付款" | "取消" | "确认" | "返回" = "确认付款") {
  const button = app.getByRole("button", { name: answer });
  await Promise.all([app.waitForEvent("close"), button.evaluate((control: HTMLElement) => control.click())]);
}

/** Tells the page that its user is back, which no browser does without a screen. */
export const returnFromPayApp = (page: Page) => page.evaluate(() => dispatchEvent(new Event("focus")));
