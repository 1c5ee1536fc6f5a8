import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { boxIn, visible } from "../../../kit/dialogs/freePlace";
import type { ValueAnimation } from "../../../kit/motion/Animated";
import type { ChatRoomData } from "../session/ChatRoomData";
import { CoupleNotice } from "./CoupleNotice";
import { GiftNotice } from "./GiftNotice";
import css from "./GlobalRoomMessage.module.css";
import { NoticesModel } from "./NoticesModel";

export const open = (room: ChatRoomData, life: AbortSignal) => new NoticesModel(room, life);

export const View = observer(function GlobalRoomMessage({ model: { shown, open } }: { model: NoticesModel }) {
  if (!shown) return null;
  const { notice, place } = shown;
  return (
    <Moving place={place} onTap={open}>
      {notice.type === "cp-match" ? <CoupleNotice notice={notice} /> : <GiftNotice notice={notice} />}
    </Moving>
  );
});

interface Props {
  place: ValueAnimation;
  onTap(): void;
  children: ReactNode;
}

/** The chat begins where the seats end, which differs from room to room. */
function standOverChat(strip: HTMLElement | null) {
  const page = strip?.closest<HTMLElement>("[data-place]");
  const chat = page && visible(page, "chat");
  if (chat) strip?.style.setProperty("top", `${boxIn(page, chat).top}px`);
}

/** Drawn at each step of the way, without what it carries. On its way it takes no tap, which was meant for what it covers. */
const Moving = observer(function Moving({ place: { value }, onTap, children }: Props) {
  const style = { transform: `translateX(${value}px)`, ...(Math.abs(value) > 1 && { pointerEvents: "none" as const }) };
  return (
    <button ref={standOverChat} type="button" className={css.strip} style={style} onClick={onTap}>
      {children}
    </button>
  );
});
