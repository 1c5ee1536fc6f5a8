/*
 * Shows an invitation to a chat room, with an optional tag before the room's name, and opens the
 * room on a tap.
 */
import type { RoomExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { getManager } from "../../../../base/managers";
import { toInt, toText } from "../../../../base/read";
import { CardHeader } from "../parts/CardHeader";
import { R } from "../R";
import css from "./invites.module.css";

export function read({ icon, prefix, tagName, name, rid }: UnknownFields<RoomExtra>) {
  const room = { icon: toText(icon), prefix: toText(prefix), tag: toText(tagName), name: toText(name), rid: toInt(rid) };
  // Only the rid decides whether there is a card, because the tap needs it. The texts may be
  // empty, and an empty tag is left out of the title.
  return room.rid > 0 ? room : undefined;
}

export const View = ({ data: { icon, prefix, tag, name, rid } }: { data: NonNullable<ReturnType<typeof read>> }) => (
  <button type="button" onClick={() => getManager("room").openChatRoomScreenShow(rid)}>
    <CardHeader
      round
      icon={icon}
      prefix={prefix}
      title={
        <>
          {tag && <span className={css.tag}>{tag}</span>}
          {name}
        </>
      }
      line={R.string("invite_to_join")}
    />
  </button>
);
