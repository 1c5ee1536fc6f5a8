/*
 * Decides which emotes a user can pick in a room, and builds the data sent with the chosen one,
 * including where it plays.
 */
import { rollEmote } from "../../../../../wire/randomEmotes";
import { type RoomEmote, roomEmotes } from "../../../../../wire/roomEmotes";
import { Session } from "../../../../base/session/Session";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { ownBadgesIn } from "../ownBadgesIn";

export const emotesFor = ({ voice }: ChatRoomData) => roomEmotes.filter(({ micOnly }) => !micOnly || voice.clientRole === 1);

/** Where an emote plays. 0: in the chat, 1: on the owner's separate place, from 2 on: on a seat. */
function placeOf({ position, isEightOwner }: ChatRoomData) {
  // Tests the object and not its number, so that seat 0 counts, too: it gives 2, and seat 3 gives
  // 5.
  if (position) return position.position + 2;
  return isEightOwner(Session.uid) ? 1 : 0;
}

export const emoteExtra = (room: ChatRoomData, { key, duration }: RoomEmote) => ({
  ...ownBadgesIn(room),
  emote: key,
  emote_sender: Session.uid,
  emote_position: placeOf(room),
  emote_data: rollEmote(key),
  duration,
  now: room.socket.timestamp,
});
