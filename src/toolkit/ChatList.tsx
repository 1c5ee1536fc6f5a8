import { type Ref, type TouchEvent, useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from "react";
import css from "./ChatList.module.css";
import { ChatRows, type RowsProps } from "./ChatRows";
import { useRowWindow } from "./useRowWindow";
import { useSteadyView } from "./useSteadyView";

/** What a screen can call through its `ref`. */
export interface ChatListHandle {
  toNewest(): void;
}

interface Props<Line extends object> extends RowsProps<Line> {
  /** Whether the reader wrote this row. His own new rows always scroll the list down to them. */
  isOwn?(line: Line): boolean;
  /** Milliseconds without touch or scroll until new rows show again. Without it the reader must scroll back. */
  patience?: number;
  ref?: Ref<ChatListHandle>;
}

/** A chat. Its scroll position counts from the newest row, so that older rows never move the view. */
export function ChatList<Line extends object>({ isOwn, patience, ref, ...rows }: Props<Line>) {
  const { lines } = rows;
  const list = useRef<HTMLDivElement>(null);
  const touch = useRef({ holds: false, moved: 0 });
  const reader = useRowWindow(lines);
  const { last, newest, toNewest, stay } = reader;
  const noteView = useSteadyView(list, !!last);

  useImperativeHandle(ref, () => ({ toNewest }), []);
  useLayoutEffect(() => {
    if (!last) list.current?.scrollTo(0, 0);
  }, [last]);

  const told = useRef(lines);
  const noteNewRows = useEffectEvent((lines: readonly Line[]) => {
    const [before, latest] = [told.current, lines.at(-1)];
    told.current = lines;
    if (latest && latest !== before.at(-1) && lines.length > before.length && isOwn?.(latest)) toNewest();
  });
  useLayoutEffect(() => noteNewRows(lines), [lines]);

  const isAway = () => (list.current?.scrollTop ?? 0) < -1;
  /** Keeps the rows under a finger in place until its tap is over, also at the newest row. */
  const onTouch = ({ touches }: TouchEvent) => {
    touch.current = { holds: touches.length > 0, moved: performance.now() };
    if (touches.length) stay();
    else setTimeout(() => touch.current.holds || isAway() || reader.letGo(), 100); // waits for the click after the touch
  };
  const onScroll = () => {
    touch.current.moved = performance.now();
    noteView();
    if (isAway()) stay();
    else if (last && !touch.current.holds) toNewest();
  };

  const waiting = lines.length - newest;
  const follow = useEffectEvent(() => {
    const { holds, moved } = touch.current;
    if (patience && !holds && performance.now() - moved >= patience) toNewest();
  });
  useEffect(() => {
    if (!waiting || !patience) return;
    const timer = setInterval(follow, 500);
    return () => clearInterval(timer);
  }, [waiting > 0, patience]);

  return (
    <div className={css.frame}>
      <div
        ref={list}
        className={css.list}
        onScroll={onScroll}
        onTouchStart={onTouch}
        onTouchEnd={onTouch}
        onTouchCancel={onTouch}
      >
        <ChatRows reader={reader} list={list} {...rows} />
      </div>
      {waiting > 0 && (
        <button type="button" className={css.newer} onClick={toNewest}>
          {waiting} 条新消息
        </button>
      )}
    </div>
  );
}
