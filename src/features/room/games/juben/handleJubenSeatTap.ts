/*
 * Decides what a tap on a seat does, from who sits there, who taps and whether the game runs. The
 * early returns sort out the other cases, so the menu is left for an owner who taps another player
 * while the game is not running.
 */
import { getManager } from "../../../../base/managers";
import { Session } from "../../../../base/session/Session";
import { showMenu } from "../../../../kit/dialogs/showMenu";
import { displayKickOut } from "../../displayKickOut";
import { R as words } from "../../R";
import { showProfileCard } from "../../seatMenu/showProfileCard";
import type { RoomPosition } from "../../session/records";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";
import { seatLookFor } from "./seatLookFor";

/** Shows a player's card, or the owner's menu for him. A free seat invites friends. */
export async function handleJubenSeatTap(game: JubenGame, seat: RoomPosition) {
  const { room, isRunning } = game;
  const { rid, isOwner } = room;
  // This `uid` can be set although `seat.uid` is 0, because a running game takes it from the role.
  const { uid } = seatLookFor(game, seat);
  if (!uid) return isRunning ? undefined : getManager("room").openInviteScreen({ rid });
  if (uid === Session.uid) return;
  const show = () => showProfileCard(room, uid, !seat.uid);
  if (isRunning || !isOwner) return show();
  const { position } = seat;
  const items = [
    { label: R.string("juben_kick_out"), run: () => displayKickOut(rid, uid, position) },
    { label: R.string("juben_see_card"), run: show },
  ];
  await showMenu(items, { title: `${words.string("room_operate_options")} ${rid}` });
}
