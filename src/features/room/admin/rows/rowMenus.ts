import { getManager } from "../../../../base/managers";
import { Session } from "../../../../base/session/Session";
import { type MenuItem, showMenu } from "../../../../kit/dialogs/showMenu";
import { displayKickOut } from "../../displayKickOut";
import { roomApi } from "../../roomApi";
import type { RoomBan, RoomVisitor } from "../adminApi";
import { R } from "../R";
import type { RoomAdminModel } from "../RoomAdminModel";

type AdminPlace = Pick<RoomAdminModel, "rid" | "pos" | "room">;

/** Actions of the user on a visitor. Each returns whether the list has changed. */
export function memberActionsFor({ rid, pos, room }: AdminPlace, { uid, role }: Pick<RoomVisitor, "uid" | "role">): MenuItem[] {
  const isOther = uid !== Session.uid;
  const purview = room?.purview;
  const hasSeats = room?.config && room.config.property !== "private";
  const rules = isOther && role !== "createor" && (purview === "createor" || purview === "superadmin");
  const ranks = purview === "createor" && hasSeats;
  const rank = (op: "add" | "remove", admin = false) => roomApi.setAdmin(rid, uid, op, admin);
  const offers = [
    rules &&
      hasSeats && {
        label: R.string("room_pic_other_mic"),
        run: async () => {
          await roomApi.joinMic(rid, pos, uid);
          return true;
        },
      },
    rules && { label: R.string("room_kickout"), isDestructive: true, run: () => displayKickOut(rid, uid, -1) },
    isOther && {
      label: R.string("room_tab_item_package"),
      run: () => void getManager("gift").showRoomGiftPanel({ rid, uid }),
    },
    isOther && {
      label: R.string("room_look_info"),
      run: () => void getManager("personaldata").openImageScreen(uid, { rid }),
    },
    ranks && role === "admin" && { label: R.string("room_cancel_manage"), run: () => rank("remove") },
    ranks && role !== "admin" && { label: R.string("room_set_reception_manager"), run: () => rank("add", true) },
    ranks && role !== "admin" && { label: R.string("room_set_normal_manager"), run: () => rank("add") },
  ];
  return offers.filter((offer) => !!offer);
}

async function choose(model: RoomAdminModel, offers: () => MenuItem[], { icon }: { icon: string }, title: string) {
  if (await showMenu(offers, { title, icon })) model.refresh();
}

export const showMemberMenu = (model: RoomAdminModel, who: RoomVisitor) =>
  choose(model, () => memberActionsFor(model, who), who, R.string("room_what_do_u_do", who.name));

export function showManagerMenu(model: RoomAdminModel, who: RoomVisitor) {
  const { uid, name } = who;
  const end = { label: R.string("room_cancel_manage"), run: () => roomApi.setAdmin(model.rid, uid, "remove") };
  return choose(model, () => (model.room?.purview === "createor" ? [end] : []), who, R.string("room_what_do_u_do", name));
}

export function showBannedMenu(model: RoomAdminModel, who: RoomBan) {
  const pardon = { label: R.string("room_unforbidden"), run: () => roomApi.pardon(model.rid, who.uid) };
  return choose(model, () => (model.room?.purview === "normal" ? [] : [pardon]), who, R.string("room_operate_options"));
}
