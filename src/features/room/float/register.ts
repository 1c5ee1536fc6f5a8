import { registerManager } from "../../../base/managers";
import { ChatRoomData } from "../session/ChatRoomData";
import { mayLeave } from "./leaveRoom";

declare module "../../../base/managers" {
  interface RoomManager {
    /** Asks before another room replaces the user's current one. Undefined before his first visit, which loads this function. */
    mayEnter(rid: number): Promise<boolean> | undefined;
  }
}

registerManager("room", {
  async mayEnter(rid) {
    const { instance } = ChatRoomData;
    return !instance || instance.rid === rid || mayLeave(instance);
  },
});
