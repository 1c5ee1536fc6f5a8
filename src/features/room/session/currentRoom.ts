import { observable } from "mobx";
import type { ChatRoomData } from "./ChatRoomData";

/** The current room, apart from its class for modules that the class imports. All others use `ChatRoomData.instance`. */
export const currentRoom = observable.box<ChatRoomData | undefined>(undefined, { deep: false });
