import { runWithPulse } from "../../../toolkit/runWithPulse";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import type { LoveMark } from "./love";

/** Sends a guest's choice, or reveals it for the host. A double tap does not take a choice back. */
export function sendLoveChoice({ rid }: ChatRoomData, { position }: SeatFields, tap: LoveMark["tap"]) {
  if (tap === "reveal") runWithPulse(() => roomApi.reveal(rid, position));
  else if (tap === "choose" || tap === "cancel")
    runWithPulse(() => roomApi.choose(rid, position, tap === "choose" ? "add" : "cancel"));
}
