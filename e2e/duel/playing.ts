import type { Page } from "@playwright/test";
import { expect, type Service } from "../journey";

export const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

/** The page inside the game's frame. */
export const gameFrame = (page: Page) => page.frameLocator("iframe");

/** Puts a stone on a crossing of the board. Waits for the player's turn, since a first start downloads the game. */
export async function putStone(page: Page, x: number, y: number) {
  await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了");
  await gameFrame(page)
    .locator(".board")
    .click({ position: { x: 24 + 31 * x, y: 24 + 31 * y } });
}

/** Plays a game that the first player wins with a row from left to right. */
export async function playFiveInARow(first: Page, second: Page) {
  for (const x of [3, 4, 5, 6]) {
    await putStone(first, x, 5);
    await putStone(second, x, 6);
  }
  await putStone(first, 7, 5);
  await expect(gameFrame(first).getByRole("status")).toHaveText("你赢了");
  await expect(gameFrame(second).getByRole("status")).toHaveText("你输了");
}

/** Opens a game's lobby for this page's user, who does not pay. Tries again, as a page connects some time after it opens. */
export async function openLobby(service: Service, page: Page, uids: [payer: number, uid: number]) {
  await expect(async () => {
    await service.call("duel", { gid: "4", uids, timeout: 600 });
    await expect(page.getByRole("heading", { name: "五子棋" })).toBeVisible({ timeout: 2000 });
  }).toPass();
}

/** Reloads the app during a game. Stops the service's clock meanwhile, as a busy machine may need longer than a turn. */
export async function reloadDuringGame(service: Service, page: Page) {
  const still = setInterval(() => void service.call("clock", { shift: -1000 }), 1000);
  try {
    await page.reload();
    await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了");
  } finally {
    clearInterval(still);
  }
}
