import type { ChatRoomData } from "../session/ChatRoomData";

/** Who waits for a seat, or for the boss's. */
export async function displayWaitList(_room: ChatRoomData, _isBoss: boolean) {}
