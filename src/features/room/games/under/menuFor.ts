/*
 * Builds the menu of a seat from the usual items and those of the fun mode. The user's rank in the
 * room and his part in the game decide whether extra items are added or replace the usual ones.
 */
import { Session } from "../../../../base/session/Session";
import type { MenuItem } from "../../../../kit/dialogs/showMenu";
import { Toast } from "../../../../kit/dialogs/Toast";
import { roomApi } from "../../roomApi";
import { commonSeatCommands } from "../../seatMenu/seatMenuItems";
import type { RoomPosition } from "../../session/records";
import { R } from "./R";
import { readUnderPlayer } from "./records";
import type { UnderGame } from "./UnderGame";
import { underApi } from "./underApi";

/** Adds items in the fun mode: the game's admin controls microphones, and he or a manager appoints the next admin. */
export function menuFor({ room, game, own }: UnderGame, seat: RoomPosition, usual: MenuItem[]): MenuItem[] {
  const { rid, config } = room;
  const { uid, position, forbidden } = seat;
  const isGuest = room.purview === "normal";
  const isOwn = uid === Session.uid;
  const items = isOwn && game.isRunning ? [] : usual;
  // A strict game, a free seat, a missing config or a guest who is not the game's admin ends here,
  // without extra items.
  if (game.strict || !uid || !config || (isGuest && !own?.isAdmin)) return items;
  const admin: MenuItem = {
    label: R.string("room_setup_game_admin"),
    async run() {
      await underApi.setAdmin(rid, position);
      Toast.show(R.string("room_operate_success"));
    },
  };
  const microphone: MenuItem = {
    label: R.string(forbidden ? "room_open_mic" : "room_close_mic"),
    run: () => roomApi.opMic(rid, position, forbidden ? "unforbiddenMic" : "forbiddenMic"),
  };
  // On another's seat, a guest who is admin gets the microphone and the common commands instead of
  // the usual items; a manager keeps the usual ones.
  const offers = [
    !readUnderPlayer(seat).isAdmin && admin,
    ...(isGuest && !isOwn ? [microphone, ...commonSeatCommands(room, config, seat)] : items),
  ];
  return offers.filter((offer) => offer !== false);
}
