import type { LegacyOwnRoomState } from "../../../wire/ownRooms";
import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { displayModalBottomSheet } from "../../kit/dialogs/overlay";
import { showMenu } from "../../kit/dialogs/showMenu";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { stack } from "../../toolkit/stack";
import { createOwnRoom, hasEnoughFriends, loadOwnRooms, loadPurview, type OwnRoom, reopenRoom } from "./ownRoomApi";
import { R } from "./R";
import { RoomKindSheet } from "./RoomKindSheet";

/** Covers the screen while a request runs, so that no other tap counts. The back key cancels. */
const showWhile = <Value,>(work: () => Promise<Value>) => new DialogLoadingController().showWhile("", () => abortIfLeft(work()));
const enter = (rid: number) => getManager("room").openChatRoomScreenShow(rid);
const edit = (rid: number) => getManager("room").openRoomModifyScreen({ rid });
const isPersonal = ({ display }: OwnRoom) => display === "private" || display === "vip";

/** Opens the user's own room, its settings, or the page for a new one. Errors carry the text to show. */
export const InitOperate = {
  async display(): Promise<void> {
    if (!Session.isLogined) return void getManager("login").show({ next: enterOwnRoom.run });
    const { isVerified, rooms } = await showWhile(loadOwnRooms);
    if (!rooms.length) return InitOperate.displayV1();
    if (!isVerified) {
      const lacksFriends = needsFriends(rooms) && !(await showWhile(() => hasEnoughFriends(3)));
      const text =
        R.string("room_title_create_room_not_verify") + (lacksFriends ? `\n${R.string("room_needs_friends_too")}` : "");
      const wants = await ConfirmDialog.show({ text });
      if (wants) getManager("settings").openIdAuth();
      return;
    }
    const chosen = await displayModalBottomSheet<OwnRoom>({
      builder: (close) => <RoomKindSheet rooms={rooms} onChosen={close} />,
    });
    if (chosen) await open(chosen);
  },

  /** Opens the menu for accounts to which the service offers no kinds of rooms. */
  async displayV1(): Promise<void> {
    const { state, rid } = await showWhile(loadPurview);
    const refusal = state && refusals[state];
    if (refusal) return Toast.show(R.string(refusal));
    await showMenu(optionsFor(state, rid), { title: R.string("room_operate_options") });
  },
};

/** Whether the user needs friends to open a new room. Not with a noble title, or if he already has a room. */
const needsFriends = (rooms: OwnRoom[]) => rooms.some(({ display, rid }) => display === "private" && rid <= 0);

async function open(room: OwnRoom) {
  const { rid, deleted } = room;
  if (rid <= 0) return begin(room);
  if (deleted === 0) enter(rid);
  else if (deleted === 1) await (isPersonal(room) ? create(rid) : reopen(rid));
  else if (deleted === -1) edit(rid);
  else Toast.show(R.string(deleted === 2 ? "room_notice_room_be_closed" : "room_not_prosable"));
}

async function begin(room: OwnRoom) {
  if (!isPersonal(room)) return Toast.show(R.string("room_not_prosable"));
  if (room.display === "private" && !(await showWhile(() => hasEnoughFriends(3))))
    return Toast.show(R.string("room_notice_cant_open_room"));
  await create(0);
}

async function create(rid: number) {
  const made = await stack.push("/CreateRoom", { rid });
  if (made) enter(made);
}

async function reopen(rid: number) {
  await showWhile(() => reopenRoom(rid));
  edit(rid);
}

/** Opens the user's own room, or the page for a new one. Ignores further taps while it runs. */
export const enterOwnRoom = new AsyncAction(InitOperate.display);

const refusals: { [State in LegacyOwnRoomState]?: Parameters<typeof R.string>[0] } = {
  waitForAdmin: "room_buy_title_notice",
  closeByAdmin: "room_notice_room_be_closed",
  closedByTitle: "room_vip_expire_rebuy",
  error: "room_data_exception_retry",
};

function optionsFor(state: LegacyOwnRoomState | undefined, rid: number) {
  const editIt = async () => void edit(rid);
  if (state === "create") return [{ label: R.string("room_create_chat_room"), run: editIt }];
  if (state === "closedBySelf") return [{ label: R.string("room_open_chat_room"), run: () => reopen(rid) }];
  if (state === "new")
    return [{ label: R.string("room_create_chat_room"), run: async () => void edit(await showWhile(createOwnRoom)) }];
  if (state !== "modify") return [];
  return [
    { label: R.string("room_modify_chat_room"), run: editIt },
    { label: R.string("room_my_chat_room"), run: async () => void enter(rid) },
  ];
}
