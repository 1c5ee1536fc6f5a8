import { registerManager } from "../../../base/managers";
import { ChatRoomData } from "../session/ChatRoomData";
import { confirmLeaving } from "./leaveRoom";

declare module "../../../base/managers" {
  interface RoomManager {
    /** Asks before another room replaces the current one. Undefined before the first visit. */
    mayEnter(rid: number): Promise<boolean> | undefined;
  }
}

registerManager("room", {
  async mayEnter(rid) {
    const { instance } = ChatRoomData;
    return !instance || instance.rid === rid || confirmLeaving(instance);
  },
});
