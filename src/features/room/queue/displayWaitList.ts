import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { ChatRoomData } from "../session/ChatRoomData";

export interface WaitListArgs {
  room: ChatRoomData;
  /** Whether to show the queue for the boss's seat. Otherwise shows the queue for all other seats. */
  isBoss: boolean;
  /** Whether the user may seat people from the queue. */
  isAdmin: boolean;
}

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/waitList": { args: WaitListArgs };
  }
}
registerScreen("/waitList", () => import("./WaitList"), { kind: "dialog" });

export const displayWaitList = (room: ChatRoomData, isBoss: boolean, isAdmin = false) =>
  stack.push("/waitList", { room, isBoss, isAdmin });
