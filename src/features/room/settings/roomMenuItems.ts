/*
 * Builds the room menu from the user's rank, the room's config and the stealth offer. Each
 * possible entry stands in one array behind its conditions, and those that do not apply are
 * filtered out at the end, so the array's order is the menu's order. Entries act when run: some
 * open screens or sheets, others send a request at once.
 */
import { boostableRoomTypes } from "../../../../wire/room";
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import type { MenuItem } from "../../../kit/dialogs/showMenu";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { boostVisitorCount, closeRoom } from "./acts";
import { R } from "./R";
import type { Stealth } from "./Stealth";
import { changeGiftCounting, changeRoomTheme, startRoomCountdown } from "./sheets";

/** Actions of the user on the room, in the order of its menu. */
export function roomMenuItems(room: ChatRoomData, stealth: Pick<Stealth, "offer" | "set">): MenuItem[] {
  const { rid, purview, config, socket } = room;
  if (!config) return [];
  const { types, property, displayMessage } = config;
  // Every rank but "normal" manages, while only "createor" and "superadmin" rule. An "admin" thus
  // may change the theme but sees the report entry instead of the one that closes the room.
  const manages = purview !== "normal";
  const rules = purview === "createor" || purview === "superadmin";
  // Decides between stopping and starting a countdown. It is worked out when the list is built, so
  // a countdown that ends later does not change a list already made.
  const counts = socket.secondsUntil(config.counter) > 0;
  const offers = [
    manages && loveStep(room),
    manages && { label: R.string("room_modify_profile"), run: () => getManager("room").openRoomModifyScreen({ rid }) },
    manages && { label: R.string("room_theme"), run: () => changeRoomTheme(room) },
    manages &&
      types === "order" &&
      !room.game && { label: R.string("room_online_users"), run: () => getManager("room").openRoomAdminScreen({ rid }) },
    room.voice.clientRole === 1 && { label: R.string("music"), run: () => getManager("room").openRoomMusicScreen() },
    manages && {
      label: R.string(displayMessage ? "room_close_public_screen" : "room_open_public_screen"),
      run: () => roomApi.displayMessage(rid, displayMessage),
    },
    manages &&
      property !== "private" &&
      (counts
        ? { label: R.string("room_stop_down_timer"), run: () => roomApi.opSetting(rid, "counter", 0) }
        : { label: R.string("room_count_timer"), run: () => startRoomCountdown(rid) }),
    {
      label: R.string("room_invite_friend"),
      run: () => getManager("room").openInviteScreen({ rid }),
    },
    { label: R.string("share"), run: () => getManager("settings").share(rid, { tp: 1 }) },
    rules &&
      types !== "radio" &&
      types !== "radio-defend" && { label: R.string("room_in_mic_package_statis"), run: () => changeGiftCounting(room) },
    purview === "createor" &&
      property !== "private" && {
        label: R.string("room_income_statistics"),
        run: () => getManager("room").openRoomIncomeScreen({ rid }),
      },
    rules && { label: R.string("room_close_room"), run: () => closeRoom(rid, property) },
    !rules && { label: R.string("room_report_room"), run: () => getManager("personaldata").openReportScreen(config.uid) },
    stealth.offer === "hide" && { label: R.string("room_open_stealth"), run: () => stealth.set(true) },
    stealth.offer === "show" && { label: R.string("room_cancel_stealth"), run: () => stealth.set(false) },
    boostableRoomTypes.includes(types) && {
      label: R.string("room_to_get_more_popular"),
      run: () => boostVisitorCount(rid),
    },
  ];
  // Conditions that fail leave false or undefined in the array; dropping them keeps the order of
  // the rest.
  return offers.filter((offer) => !!offer);
}

/**
 * For each state, the label that shows it and the state that a tap sends. The steps form a ring:
 * wait, reward, switch, result and back to wait. A new state needs an entry here and a predecessor
 * that leads to it.
 */
const loveSteps = {
  wait: { text: "room_cp_love_wait", next: "reward" },
  reward: { text: "room_cp_love_reward", next: "switch" },
  switch: { text: "room_cp_love_switch", next: "result" },
  result: { text: "room_cp_love_completed", next: "wait" },
} as const;

/** Shows the state of a couple evening. A tap moves on to the next. Only for the host on his seat. */
function loveStep({ rid, config, positions }: ChatRoomData): MenuItem | undefined {
  const state = config?.cpLoveState;
  // The check of Session.uid comes first because an id of 0 would otherwise equal the 0 of a seat
  // without a user.
  if (!state || !Session.uid || positions[0]?.uid !== Session.uid) return undefined;
  const { text, next } = loveSteps[state];
  // In state "wait" the entry shows the text for waiting, but its tap sends "reward".
  return { label: R.string(text), run: () => roomApi.cpSetState(rid, next) };
}
