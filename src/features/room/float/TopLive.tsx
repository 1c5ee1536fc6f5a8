import { observer } from "mobx-react-lite";
import { type PointerEvent, useRef } from "react";
import { getManager } from "../../../base/managers";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { bottomBarHeight } from "../../../toolkit/bottomBar";
import { keyboard } from "../../../toolkit/keyboard";
import { stack } from "../../../toolkit/stack";
import { ChatRoomData } from "../session/ChatRoomData";
import { leaveRoom } from "./leaveRoom";
import { Drag, floatPlace } from "./place";
import { R } from "./R";
import css from "./TopLive.module.css";

/** Never over a sheet or a question: it would lie on what there is to choose. A call needs the whole screen. */
const isElsewhere = () => stack.top?.screen.kind === "page" && !/^\/(room|phone)$/.test(stack.top.name);

/** On a small phone it would cover the only lines that the keyboard leaves. */
const isCramped = () => keyboard.isOpen && keyboard.leaves < 360;

/** The room goes on while its user looks at other pages: this window leads back to it, or out of it. */
export const TopLive = observer(function TopLive() {
  const room = ChatRoomData.instance;
  return room?.config && isElsewhere() && !isCramped() ? <Window room={room} /> : null;
});

/** Chromium ends a quick drag with a fling, even where nothing scrolls, and takes the next tap for its end. */
function refuseFlings(box: HTMLElement) {
  const refuse = (event: Event) => event.preventDefault();
  box.addEventListener("touchmove", refuse, { passive: false });
  return () => box.removeEventListener("touchmove", refuse);
}

const Window = observer(function Window({ room }: { room: ChatRoomData }) {
  const drag = useRef<Drag>(undefined);
  const { icon, name = "" } = room.config ?? {};

  const begin = (event: PointerEvent<HTMLElement>) => {
    const { offsetLeft, offsetTop } = event.currentTarget.offsetParent as HTMLElement;
    drag.current = new Drag(event, offsetLeft, offsetTop);
    event.currentTarget.setPointerCapture(event.pointerId);
  };
  const move = (event: PointerEvent) => event.buttons && drag.current?.move(event);
  // a finger that pulls a page away means the page
  const tap = (act: () => unknown) => () => stack.pulled || act();
  const comeBack = () => drag.current?.moved || getManager("room").openChatRoomScreenShow(room.rid);
  /** Opens the room after a drag that came back: browsers may make no click of it. */
  const drop = () => {
    const { current } = drag;
    if (!current?.isBack) return;
    tap(comeBack)();
    current.moved = true;
  };

  // without tabs below, it stands as low as it can: all else scrolls clear of it
  const low = stack.top?.name === "/" ? {} : { "--top-edge": "calc(100% - 54px - var(--bottom))" };
  const dropped = Number.isNaN(floatPlace.left) ? low : { "--left": `${floatPlace.left}px`, "--top-edge": `${floatPlace.top}px` };
  const style = { ...dropped, "--foot": `${bottomBarHeight()}px` };
  return (
    <aside ref={refuseFlings} className={css.window} data-float data-held={floatPlace.held} style={style as object}>
      <button
        type="button"
        className={css.room}
        aria-label={R.string("room_back_to", name)}
        onPointerDown={begin}
        onPointerMove={move}
        onPointerUp={drop}
        onLostPointerCapture={() => drag.current?.end()}
        onClick={tap(comeBack)}
      >
        <Avatar icon={icon} size={46} />
        <span>{name}</span>
      </button>
      <button type="button" className={css.leave} aria-label={R.string("room_leave")} onClick={tap(() => leaveRoom(room))}>
        <Picture src={R.imagePath("dispose.png")} width={23} />
      </button>
    </aside>
  );
});
