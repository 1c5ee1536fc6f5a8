import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { R } from "../R";
import type { ChatModel } from "./ChatModel";

interface Action {
  label: string;
  icon: string;
  /** Whether the button leads to a room with people in it, which its icon shows. */
  isAlive?: boolean;
  act(): unknown;
}

/** The buttons at the right of the title. */
export function chatBarActionsFor({ entry, peer, selection, title, enterPeerRoom }: ChatModel): Action[] {
  const { type, targetId } = entry.args;
  if (selection.isOn) {
    return [
      { label: R.string("chat_item_menu_delete"), icon: R.imagePath("chat_icon_delete.svg"), act: selection.remove },
      { label: R.string("cancel"), icon: R.imagePath("close.svg"), act: selection.end },
    ];
  }
  const room = { label: R.string("chat_room"), icon: R.imagePath("in_room.svg"), isAlive: true, act: () => enterPeerRoom.run() };
  const rooms = peer.value?.rid ? [room] : [];

  if (type === "private") {
    if (System.isSystemUser(targetId)) return [];
    const add = () => getManager("group").openGroupCreateScreen({ groupId: 0, uid: targetId });
    const adds = { label: R.string("chat_create_group"), icon: R.imagePath("top_add.svg"), act: add };
    return [...rooms, adds];
  }
  // also shown to a user who may not write, because he can leave the group only from this page
  if (!peer.value) return [];
  const isFamily = System.isFamily(targetId);
  const show = () =>
    isFamily
      ? getManager("fleet").openFleetSettingScreen({ groupId: targetId, display: "normal" })
      : getManager("group").openGroupInfoScreen({ groupId: targetId, title });
  const page = { label: R.string("chat_group_info"), icon: R.imagePath("top_contact.svg"), act: show };
  return [...rooms, page];
}
