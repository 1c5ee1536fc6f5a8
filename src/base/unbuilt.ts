import type { ReactNode } from "react";

/** What callers ask for already and no feature brings yet. Whoever builds it moves its lines into his `register.ts`. */
declare module "./managers" {
  interface ChatManager {
    /** Sends a red envelope into a conversation. */
    openPackageScreen(options: { type: "private" | "group"; targetId: number }): Opened;
    /** An animated picture that plays once. */
    getGifRemote(options: { uri: string; onComplete?(): void }): ReactNode;
    /** A red envelope of a conversation. `isOpened`: this user has seen what became of it. */
    openPacket(options: { type: "private" | "group"; id: number; messageId: number; isOpened: boolean }): Opened;
  }

  interface FleetManager {
    openFleetCreateScreen(): Opened;
    openFleetSettingScreen(options: { groupId: number; display: "browse" | "normal" }): Opened;
    openFleetValidScreen(options: { groupId: number }): Opened;
  }

  interface GroupManager {
    openGroupInfoScreen(options: { groupId: number; title: string }): Opened;
    openGroupCreateScreen(options: { groupId: number; uid: number }): Opened;
  }

  interface RoomManager {
    getInviteScreen(options: { rid: number }): ReactNode;
  }
}
