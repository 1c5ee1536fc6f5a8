import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";

/** Which queue somebody waits in. Who waits in both sees the one for everybody. */
export function ownQueueIn({ wait, waitForBoss }: ChatRoomData): "all" | "boss" | undefined {
  if (wait.includes(Session.uid)) return "all";
  return waitForBoss.includes(Session.uid) ? "boss" : undefined;
}
