import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { ChatRoomData } from "../session/ChatRoomData";

export interface Queue {
  room: ChatRoomData;
  /** Who waits for the boss's seat, in place of any other one. */
  isBoss: boolean;
  /** With a way to seat somebody. */
  isAdmin: boolean;
}

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/waitList": { args: Queue };
  }
}
registerScreen("/waitList", () => import("./WaitList"), { kind: "dialog" });

/** Who waits for a seat, or for the boss's. */
export const displayWaitList = (room: ChatRoomData, isBoss: boolean, isAdmin = false) =>
  stack.push("/waitList", { room, isBoss, isAdmin });
