import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { ChatRoomData } from "../session/ChatRoomData";

export interface WaitListArgs {
  room: ChatRoomData;
  /** Whether this is the queue for the boss's seat, or that for all others. */
  isBoss: boolean;
  /** Lets the user seat people from the queue. */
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
