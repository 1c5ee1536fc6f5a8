import { registerManager } from "../../../base/managers";
import { ChatRoomData } from "../session/ChatRoomData";
import { mayLeave } from "./leaveRoom";

declare module "../../../base/managers" {
  interface RoomManager {
    /** Asked before another room takes the place of the one that the user is in; nobody answers before his first visit. */
    mayEnter(rid: number): Promise<boolean> | undefined;
  }
}

registerManager("room", {
  async mayEnter(rid) {
    const { instance } = ChatRoomData;
    return !instance || instance.rid === rid || mayLeave(instance);
  },
});
