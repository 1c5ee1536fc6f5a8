import { observable } from "mobx";
import type { ChatRoomData } from "./ChatRoomData";

/** Apart from its class, for those that the class itself needs. All others ask `ChatRoomData.instance`. */
export const currentRoom = observable.box<ChatRoomData | undefined>(undefined, { deep: false });
