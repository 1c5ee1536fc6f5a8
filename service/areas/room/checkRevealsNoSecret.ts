import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { rooms } from "./rooms";

/** Refuses a name that could reveal a game's secret to all who see it. Without `text`, checks a new picture. */
export function checkRevealsNoSecret(who: Account, text?: string) {
  if (text === "") return;
  const refusal = text === undefined ? "游戏进行中，暂时不能换头像" : "不能把答案说出来哦";
  for (const { play } of rooms.all.values()) if (play?.tells?.(who, text)) throw new Refusal(refusal);
}
