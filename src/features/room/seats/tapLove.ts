import { showWaiting } from "../../../toolkit/showWaiting";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { Seat } from "../session/records";
import type { LoveMark } from "./love";

/** Sends a guest's choice, or reveals it for the host. A double tap does not take a choice back. */
export function tapLove({ rid }: ChatRoomData, { position }: Seat, tap: LoveMark["tap"]) {
  if (tap === "reveal") showWaiting(() => roomApi.reveal(rid, position));
  else if (tap === "choose" || tap === "cancel")
    showWaiting(() => roomApi.choose(rid, position, tap === "choose" ? "add" : "cancel"));
}
