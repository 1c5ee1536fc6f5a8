import { observable } from "mobx";
import type { ChatRoomData } from "./ChatRoomData";

/** In a file of its own, to avoid circular imports. All other modules use `ChatRoomData.instance`. */
export const currentRoomBox = observable.box<ChatRoomData | undefined>(undefined, { deep: false });
