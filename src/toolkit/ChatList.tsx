import { memo, type ReactNode, startTransition, useEffect, useEffectEvent, useRef, useState } from "react";
import css from "./ChatList.module.css";
import { Near } from "./Near";

interface Props<Line> {
  /** Oldest first. */
  lines: readonly Line[];
  keyOf(line: Line): string | number;
  /** Runs once for each line, so keep it outside the component; what changes in a line is observed in there. */
  draw(line: Line): ReactNode;
  /** Asks for the page before the first line. */
  onOlder?: (() => void) | undefined;
  /** So many milliseconds after the reader's last move the list follows the newest line again. Without it he returns himself. */
  patience?: number;
}

const Row = memo(({ line, draw }: { line: unknown; draw(line: unknown): ReactNode }) => (
  <div className={css.line}>{draw(line)}</div>
));

/** While newer lines wait nothing is compared but the ends. */
const Rows = memo(
  ({ lines, keyOf, draw }: Props<unknown>) => lines.map((line) => <Row key={keyOf(line)} line={line} draw={draw} />),
  ({ lines: a }, { lines: b }) => a.length === b.length && a[0] === b[0] && a.at(-1) === b.at(-1),
);

const slice = 60;

/**
 * The browser counts this list's scroll position from its newest line, so older ones never move what is in view.
 * While somebody reads further up, newer lines wait.
 */
export function ChatList<Line>({ lines, keyOf, draw, onOlder, patience }: Props<Line>) {
  const list = useRef<HTMLDivElement>(null);
  const reader = useRef({ holds: false, moved: 0 });
  const [count, setCount] = useState(slice);
  const [last, setLast] = useState<Line>();
  const end = lines.lastIndexOf(last as Line) + 1 || lines.length;
  const start = Math.max(0, end - count);
  const first = lines[start];

  const toNewest = () => {
    setLast(undefined);
    setCount(slice);
    list.current?.scrollTo(0, 0);
  };
  const onTouch = ({ touches }: { touches: { length: number } }) => {
    reader.current = { holds: touches.length > 0, moved: Date.now() };
  };
  const onScroll = () => {
    reader.current.moved = Date.now();
    const away = (list.current?.scrollTop ?? 0) < -1;
    if (away && !last) setLast(lines.at(-1));
    if (!away && last) toNewest();
  };
  const onNearTop = () => {
    if (start || onOlder) startTransition(() => setCount(count + slice));
    if (!start) onOlder?.();
  };

  const waits = end < lines.length;
  const follow = useEffectEvent(() => {
    const { holds, moved } = reader.current;
    if (patience && !holds && Date.now() - moved >= patience) toNewest();
  });
  useEffect(() => {
    if (!waits || !patience) return;
    const timer = setInterval(follow, 500);
    return () => clearInterval(timer);
  }, [waits, patience]);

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
        <div className={css.lines}>
          {(start > 0 || onOlder) && <Near key={start && !last ? "newest" : first && keyOf(first)} onNear={onNearTop} />}
          <Rows lines={lines.slice(start, end)} keyOf={keyOf as Props<unknown>["keyOf"]} draw={draw as Props<unknown>["draw"]} />
        </div>
      </div>
      {waits && (
        <button type="button" className={css.newer} onClick={toNewest}>
          {lines.length - end} 条新消息
        </button>
      )}
    </div>
  );
}
