import { expect, test } from "../journey";
import { seated } from "./seated";

test("a vote and the end of an undercover game are shown one after the other, and go with the next game", async ({ service }) => {
  const { rid, page } = await seated(service);
  const seats = [{}, { un_role: "under_loser", un_origin: 1 }, { un_role: "populace", un_origin: 2 }];
  const happen = (op: `game.under.${string}`, data: object) => service.call("happen", { rid, seats, told: { op, data } });
  const dialog = page.getByRole("dialog");

  await happen("game.under.continue", { type: "loser", votes: { 1: [2] }, data: [1] });
  await expect(dialog).toContainText("2号玩家卧底");
  await happen("game.under.end", { success: "populace", populace: "包子", under: "饺子" });
  await expect(dialog.filter({ hasText: "2号玩家卧底" })).toHaveCount(0);
  await expect(dialog).toContainText(/胜利平民词：包子.*3号玩家失败卧底词：饺子.*2号玩家/);
  await happen("game.under.send", {});
  await expect(dialog).toHaveCount(0);
});
