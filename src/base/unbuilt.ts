import type { ReactNode } from "react";

/** What callers ask for already and no feature brings yet. Whoever builds it moves its lines into his `register.ts`. */
declare module "./managers" {
  interface ChatManager {
    /** An animated picture that plays once. */
    getGifRemote(options: { uri: string; onComplete?(): void }): ReactNode;
  }

  interface RoomManager {
    getInviteScreen(options: { rid: number }): ReactNode;
  }
}
