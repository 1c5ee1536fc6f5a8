import type { GameState } from "./GameLobby";

const seeking = "自动匹配中...";
const begun = "对方已开始...";

/** What stands between the two. Only the side that pays waits for the other one from the start. */
export const statusText = (status: GameState, isActive: boolean) =>
  ({
    Loading: seeking,
    None: isActive ? "等待对方开始..." : "等待开始...",
    Ready: "等待对方开始...",
    Wait: begun,
    Ok: "游戏开始",
  })[status];

/** Who does not pay begins first, and the other one follows. */
export const isDisabled = (status: GameState, isActive: boolean, isJoining: boolean) =>
  isJoining || status !== (isActive ? "Wait" : "None");
