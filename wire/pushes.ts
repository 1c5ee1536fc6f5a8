import type { RewardPushes } from "./rewards";

/** What the service tells unasked over the app's websocket. */
export type PushName =
  | keyof RewardPushes
  | "pay.complete"
  | "match.user.count"
  | "match.succ"
  | "match.fail"
  | "game.wait"
  | "game.invite.response"
  | "game.match"
  | "game.sync"
  | "game.timeout"
  | "game.audio.enabled"
  | "game.logout"
  | "game.end"
  // the local service has no reason for these
  | "game.error"
  | "on.piece.reward"
  | "on.reward.new";

export interface Push {
  name: PushName;
  data: unknown;
}
