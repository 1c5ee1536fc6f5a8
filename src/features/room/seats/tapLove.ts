import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { Seat } from "../session/records";
import type { LoveMark } from "./love";

/** Guests choose whom they like, and the host reveals it. */
export function tapLove({ rid }: ChatRoomData, { position }: Seat, tap: LoveMark["tap"]) {
  if (tap === "reveal") roomApi.reveal(rid, position);
  else if (tap === "choose" || tap === "cancel") roomApi.choose(rid, position, tap === "choose" ? "add" : "cancel");
}
