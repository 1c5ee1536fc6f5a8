import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";

/** The queue in which the user waits. If he waits in both, the one for all seats. */
export function ownQueueIn({ wait, waitForBoss }: ChatRoomData): "all" | "boss" | undefined {
  if (wait.includes(Session.uid)) return "all";
  return waitForBoss.includes(Session.uid) ? "boss" : undefined;
}
