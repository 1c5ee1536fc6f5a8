/*
 * Builds the menu of a seat from the room's present state and a seat record that may be older.
 * `seatMenuItems` picks a list by who is on the seat: nobody, the user himself, another user, or
 * the owner on his place apart. The lists hold false where an action doesn't apply; these gaps are
 * filtered out, and the room's game may replace the rest. Actions that change the seat itself are
 * left out once another user sits there, while those that name a user stay.
 */
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import { writeClipboard } from "../../../device/clipboard";
import type { MenuItem } from "../../../kit/dialogs/showMenu";
import { gameZoneOptions } from "../../../kit/people/gameZoneOptions";
import { outsideGames } from "../../../kit/people/outsideGames";
import { takeSeat } from "../bar/takeSeat";
import { displayKickOut } from "../displayKickOut";
import { openGuardOptions } from "../guard/openGuardOptions";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomConfig, SeatFields } from "../session/records";
import { followUser, leaveSeat, sitDown, startSeatCountdown } from "./acts";
import { R } from "./R";

const isPrivate = ({ property }: RoomConfig) => property === "private";

/** Actions on a seat, in the order of its menu. They concern `seat.uid`, even if another user has taken the seat since. */
export function seatMenuItems(room: ChatRoomData, seat: SeatFields): MenuItem[] {
  const { config, game } = room;
  if (!config) return [];
  // Comes before the check for one's own seat, because the owner's place gets a single item.
  // `handleSeatTap` shows others a profile card, so a tap brings just the owner here.
  if (room.isEightOwner(seat.uid)) return [ownVoice(room)];
  const mine = seat.uid === Session.uid;
  const offers = !seat.uid ? forFree(room, config, seat) : mine ? forMe(room, config, seat) : forOther(room, config, seat);
  const usual = offers.filter((offer) => !!offer);
  const place = room.positions[seat.position];
  // A game gets the seat's present record, not `seat`, and may answer with its own list. No
  // record, no such method or no answer leaves the usual items.
  return (place && game?.seatMenu?.(place, usual)) ?? usual;
}

type Offers = (MenuItem | false)[];

/** Whether another user has taken the seat since, and would be affected by actions that name only the seat. */
const isTaken = ({ positions }: ChatRoomData, { uid, position }: SeatFields) => (positions[position]?.uid ?? uid) !== uid;

/** Lets the owner speak from his place apart from the seats, or only listen. Listening also frees a seat that he was put on. */
function ownVoice(room: ChatRoomData): MenuItem {
  const { voice, isMic } = room;
  // Role 2 is the listening one, which `listen` sets. An owner who was put on a seat gets the
  // other item whatever his role, as he has a seat to leave.
  if (!isMic && voice.clientRole === 2) return { label: R.string("room_up_mic"), run: () => takeSeat(room) };
  const listen = async () => {
    if (isMic) await leaveSeat(room);
    await voice.setRole(2);
  };
  return { label: R.string("room_leave_mic_lietence"), run: listen };
}

const forMe = (room: ChatRoomData, config: RoomConfig, { position }: SeatFields): Offers => [
  !isPrivate(config) && { label: R.string("room_leave_mic_lietence"), run: () => leaveSeat(room) },
  config.types === "radio-defend" &&
    position > 0 && {
      label: R.string("room_renewal_protect"),
      // Positions past 3 share the third option: 2 gives 2, and 5 gives 3.
      run: () => openGuardOptions(room, Math.min(position, 3)),
    },
];

function forFree(room: ChatRoomData, config: RoomConfig, seat: SeatFields): Offers {
  const { purview, isMic, rid, hasOwnPlace } = room;
  const { position } = seat;
  if (purview === "normal") return [];
  // The record of a free seat has `uid` 0, so this turns false once somebody sits there. Going up
  // oneself is still offered.
  const mayRule = purview !== "admin" && !isTaken(room, seat);
  // A user with a place of his own can speak without a seat, so for him role 1 counts as being up,
  // too.
  const isUp = isMic || (hasOwnPlace && room.voice.clientRole === 1);
  return [
    !isUp && {
      label: R.string("room_up_mic_self"),
      run: () => (hasOwnPlace ? takeSeat(room) : sitDown(room, position)),
    },
    mayRule &&
      config.types !== "radio-defend" &&
      !isPrivate(config) && {
        label: R.string("room_pic_other_mic"),
        run: () => getManager("room").openRoomAdminScreen({ rid, pos: position }),
      },
    mayRule && config.mode === "auto" && lockSeat(rid, seat),
    mayRule && clearTips(room, config, seat),
  ];
}

function forOther(room: ChatRoomData, config: RoomConfig, seat: SeatFields): Offers {
  const { purview, rid } = room;
  const { uid, position, forbidden } = seat;
  const isOwner = purview === "createor";
  const mayRule = purview !== "admin";
  // Muting, locking and clearing send only a position and would hit a new sitter. Taking a user
  // off or kicking him out sends his `uid`, so `mayRule` is enough there.
  const rulesSeat = mayRule && !isTaken(room, seat);
  // Made once and placed twice: after the common items for higher ranks, last for "admin".
  const timer = !isTaken(room, seat) && { label: R.string("room_timer"), run: () => startSeatCountdown(rid, position) };
  // `mayRule` is true for "normal" as well, so this return has to stay ahead of the list.
  if (purview === "normal") return [];
  return [
    ...commonSeatCommands(room, config, seat),
    mayRule && timer,
    rulesSeat &&
      (forbidden
        ? { label: R.string("room_open_mic"), run: () => roomApi.opMic(rid, position, "unforbiddenMic") }
        : { label: R.string("room_close_mic"), run: () => roomApi.opMic(rid, position, "forbiddenMic") }),
    mayRule && { label: R.string("room_leave_mic_lietence"), run: () => leaveSeat(room, uid) },
    mayRule &&
      uid !== config.uid && {
        label: R.string("room_kickout"),
        isDestructive: true,
        run: () => displayKickOut(rid, uid, position),
      },
    rulesSeat && config.mode === "auto" && !isPrivate(config) && lockSeat(rid, seat),
    rulesSeat && clearTips(room, config, seat),
    ...(isOwner && !isPrivate(config) ? ranks(room, uid) : []),
    !mayRule && timer,
  ];
}

/** Actions of any user on another one. */
export function commonSeatCommands({ purview, rid }: ChatRoomData, config: RoomConfig, seat: SeatFields): Offers {
  const { uid, gameId } = seat;
  // Absent actions stay in the list as false, so a caller has to filter them, as `seatMenuItems`
  // does.
  return [
    {
      label: R.string("room_look_info"),
      run: () => getManager("personaldata").openImageScreen(uid, { rid }),
    },
    gamePlace(config, seat) !== undefined && {
      label: R.string("room_copy_gameid"),
      run: () => writeClipboard(gameId),
    },
    {
      label: R.string("room_tab_item_package"),
      run: () => getManager("gift").showRoomGiftPanel({ rid, uid }),
    },
    { label: R.string("follow"), run: () => followUser(uid) },
    (purview !== "createor" || isPrivate(config)) && {
      label: R.string("room_invite"),
      run: () => getManager("order").openOrderScreen({ uid }),
    },
  ];
}

const lockSeat = (rid: number, { position, lock }: SeatFields): MenuItem =>
  lock
    ? { label: R.string("room_unlock_mic"), run: () => roomApi.opMic(rid, position, "unlockMic") }
    : { label: R.string("room_lock_mic"), run: () => roomApi.opMic(rid, position, "lockMic") };

/** Clears a seat's sum of gifts. Gifts to the host are not added up. */
function clearTips({ rid, isEightPosition, positions }: ChatRoomData, config: RoomConfig, { uid, position }: SeatFields) {
  // With eight seats the owner is the host and is known by his id. Otherwise position 0 is the
  // host's and is left out, unless there are just two seats. In a room of nine, 3 counts and 0
  // doesn't; in a room of two, both count.
  const counts = isEightPosition ? uid !== config.uid : positions.length === 2 || position > 0;
  const label = R.string("room_mic_statis_clear");
  return (
    counts &&
    config.types !== "radio-defend" &&
    config.package > 0 && { label, run: () => roomApi.opMic(rid, position, "package-clear") }
  );
}

function ranks({ rid, admins }: ChatRoomData, uid: number): MenuItem[] {
  // `admin` true makes a reception manager, false an ordinary one. It stays false on removal.
  const set = (op: "add" | "remove", admin = false) => roomApi.setAdmin(rid, uid, op, admin);
  if (admins.includes(uid)) return [{ label: R.string("room_cancel_manage"), run: () => set("remove") }];
  return [
    { label: R.string("room_set_reception_manager"), run: () => set("add", true) },
    { label: R.string("room_set_normal_manager"), run: () => set("add") },
  ];
}

/** The game, the zone and the id under which a player of the room's game waits for the others. */
function gamePlace({ type }: RoomConfig, { gameId, gameZone }: SeatFields): string[] | undefined {
  const game = outsideGames.get(type);
  // An unknown zone becomes an empty label and doesn't hide the place. An unknown game, a missing
  // id or a missing zone does.
  const zone = gameZoneOptions().find(({ key }) => key === gameZone)?.label ?? "";
  return game && gameId && gameZone ? [game.name(), zone, gameId] : undefined;
}

export function seatMenuTitle({ config }: ChatRoomData, seat: SeatFields): string {
  if (!seat.uid) return R.string("room_operate_options");
  if (seat.uid === Session.uid) return R.string("room_what_do_u_do_to_u");
  const title = R.string("room_what_do_u_do", seat.name);
  const place = config && gamePlace(config, seat);
  // The plain title becomes the first value of the longer text, followed by game, zone and id.
  return place ? R.string("room_notice_wait_u", title, ...place) : title;
}
