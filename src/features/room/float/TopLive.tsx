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
import { Drag, floatingWindowPosition } from "./place";
import { R } from "./R";
import css from "./TopLive.module.css";

/** Whether a page is on top, other than the room or a call. The window never covers sheets and dialogs. */
const isElsewhere = () => stack.top?.screen.kind === "page" && !/^\/(room|phone)$/.test(stack.top.name);

/** Whether the keyboard leaves so little space that the window would cover the only visible rows. */
const isCramped = () => keyboard.isOpen && keyboard.leaves < 360;

/** The small window of a room that goes on below other pages. Leads back to it, or leaves it. */
export const TopLive = observer(function TopLive() {
  const room = ChatRoomData.instance;
  return room?.config && isElsewhere() && !isCramped() ? <Window room={room} /> : null;
});

/** Prevents the fling with which Chromium ends a quick drag, because it swallows the next tap. */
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
  // ignores taps while a finger pulls the page away from the edge to close it
  const tap = (act: () => unknown) => () => stack.pulled || act();
  const comeBack = () => getManager("room").openChatRoomScreenShow(room.rid);
  /** Opens the room after a drag that returned to its start, because browsers may send no click. */
  const drop = () => {
    const { current } = drag;
    if (!current?.isBack) return;
    tap(comeBack)();
    current.moved = true;
  };

  // on pages without tabs the window starts as low as possible, where content can scroll clear of it
  const low = stack.top?.name === "/" ? {} : { "--top-edge": "calc(100% - 54px - var(--bottom))" };
  const dropped = Number.isNaN(floatingWindowPosition.left)
    ? low
    : { "--left": `${floatingWindowPosition.left}px`, "--top-edge": `${floatingWindowPosition.top}px` };
  const style = { ...dropped, "--foot": `${bottomBarHeight()}px` };
  return (
    <aside ref={refuseFlings} className={css.window} data-float data-held={floatingWindowPosition.held} style={style as object}>
      <button
        type="button"
        className={css.room}
        aria-label={R.string("room_back_to", name)}
        onPointerDown={begin}
        onPointerMove={move}
        onPointerUp={drop}
        onLostPointerCapture={() => drag.current?.end()}
        // ignores the click after a drag; a click by key has `detail` 0 and always counts
        onClick={({ detail }) => (detail > 0 && drag.current?.moved) || tap(comeBack)()}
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
