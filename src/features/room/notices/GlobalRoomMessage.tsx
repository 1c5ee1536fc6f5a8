import { observer } from "mobx-react-lite";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { findVisiblePart, layoutRectIn } from "../../../kit/dialogs/freePlace";
import { motionLevel } from "../../../toolkit/motionLevel";
import type { ChatRoomData } from "../session/ChatRoomData";
import { CoupleNotice } from "./CoupleNotice";
import { GiftNotice } from "./GiftNotice";
import css from "./GlobalRoomMessage.module.css";
import { type NoticeMotion, NoticesModel } from "./NoticesModel";

export const open = (room: ChatRoomData, life: AbortSignal) => new NoticesModel(room, life);

export const View = observer(function GlobalRoomMessage({ model: { shown, open } }: { model: NoticesModel }) {
  if (!shown) return null;
  const { notice, way } = shown;
  return (
    <Moving way={way} onTap={open}>
      {notice.type === "cp-match" ? <CoupleNotice notice={notice} /> : <GiftNotice notice={notice} />}
    </Moving>
  );
});

interface Props {
  way: NoticeMotion | undefined;
  onTap(): void;
  children: ReactNode;
}

/** Places the notice at the top of the chat, which differs from room to room. */
function standOverChat(strip: HTMLElement | null) {
  const page = strip?.closest<HTMLElement>("[data-place]");
  const chat = page && findVisiblePart(page, "chat");
  if (chat) strip?.style.setProperty("top", `${layoutRectIn(page, chat).top}px`);
}

/** The moving notice. On its way it ignores taps, which are meant for what it covers. */
function Moving({ way, onTap, children }: Props) {
  const strip = useRef<HTMLButtonElement>(null);
  const moves = way !== undefined && motionLevel() === "all";
  useLayoutEffect(() => standOverChat(strip.current), []);
  useLayoutEffect(() => {
    if (!moves) return;
    const places = way.values.map((place) => `translateX(${place}px)`);
    // lasts beyond the arrival of the notice, until the spring has settled
    strip.current?.animate({ transform: places }, { duration: way.duration, fill: "forwards" });
  }, [way, moves]);
  return (
    <button ref={strip} type="button" className={css.strip} data-moves={moves} onClick={onTap}>
      {children}
    </button>
  );
}
