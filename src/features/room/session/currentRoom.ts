import { observable } from "mobx";
import type { ChatRoomData } from "./ChatRoomData";

/** The room of `ChatRoomData.instance`, in a module of its own for those that this class imports. All others use the class. */
export const currentRoom = observable.box<ChatRoomData | undefined>(undefined, { deep: false });
