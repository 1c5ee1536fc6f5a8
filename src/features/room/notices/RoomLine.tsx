import type { ReactNode } from "react";
import { Picture } from "../../../kit/pictures/Picture";
import css from "./GlobalRoomMessage.module.css";
import { R } from "./R";
import type { Notice } from "./readNotice";

/** The notice's room, and a couple's wish. */
export const RoomLine = ({ notice: { rid, roomName }, children }: { notice: Notice; children?: ReactNode }) => (
  <small className={css.line}>
    {rid > 0 && <Picture src={R.imagePath("room_little.png")} width={11} />}
    <span className={css.name}>{roomName}</span>
    {children && <span className={css.word}>{children}</span>}
  </small>
);
