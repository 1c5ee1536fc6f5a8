import {
  memo,
  type ReactNode,
  type Ref,
  startTransition,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import css from "./ChatList.module.css";
import { Near } from "./Near";

/** What a screen may tell its list. */
export interface ChatListHandle {
  toNewest(): void;
}

interface Props<Line extends object> {
  /** Oldest first. A line that changes stays the same object. */
  lines: readonly Line[];
  keyOf(line: Line): string | number;
  /** Runs once for each line that comes near, so keep it outside the component; what changes in a line is observed in there. */
  draw(line: Line): ReactNode;
  /** Asks for the page before the first line. */
  onOlder?: (() => void) | undefined;
  /** The reader's own new line takes him to the newest, wherever he is. */
  isOwn?(line: Line): boolean;
  /** So many milliseconds after the reader's last move the list follows the newest line again. Without it he returns himself. */
  patience?: number;
  /** Older lines are drawn so many points before a fling can show them: fewer where new ones pour in, as each moves them all. */
  ahead?: number;
  ref?: Ref<ChatListHandle>;
}

const Row = memo(({ line, draw }: { line: object; draw(line: object): ReactNode }) => (
  <div className={css.line}>{draw(line)}</div>
));

const Rows = memo(
  ({ lines, keyOf, draw }: Pick<Props<object>, "lines" | "keyOf" | "draw">) =>
    lines.map((line) => <Row key={keyOf(line)} line={line} draw={draw} />),
  ({ lines: a }, { lines: b }) => a.length === b.length && a.every((line, at) => line === b[at]),
);

/** So many lines are drawn at first, and more with each step of the reader. */
const step = 24;
const usualHeight = 44;

interface Reader<Line> {
  /** The newest line when he went up; those that come later wait. None while he is there. */
  last?: Line | undefined;
  /** How many lines are drawn, and how many after them are not. */
  drawn: number;
  below: number;
}
const atNewest = { drawn: step, below: 0 };

/**
 * The browser counts this list's scroll position from its newest line, so older ones never move what is in view.
 * Only lines near the reader exist; those he left below keep their exact height free.
 */
export function ChatList<Line extends object>(props: Props<Line>) {
  const { lines, keyOf, draw, onOlder, isOwn, patience, ahead = 1200, ref } = props;
  const list = useRef<HTMLDivElement>(null);
  const rows = useRef<HTMLDivElement>(null);
  const touch = useRef({ holds: false, moved: 0 });
  const view = useRef({ top: 0, height: 0, end: 0 });
  const [heights] = useState(() => new WeakMap<Line, number>());
  const [reader, setReader] = useState<Reader<Line>>(atNewest);
  const [known, setKnown] = useState(lines);
  const { last, drawn, below } = reader;
  if (lines !== known) {
    setKnown(lines);
    if (last && !lines.includes(last)) {
      const other = known.slice(0, known.indexOf(last)).findLast((line) => lines.includes(line));
      setReader(other ? { ...reader, last: other } : atNewest);
    }
  }

  const newest = last ? lines.lastIndexOf(last) + 1 : lines.length;
  const end = Math.max(Math.min(newest, step), newest - below);
  const start = Math.max(0, end - drawn);
  const first = lines[start];
  const next = lines[end];

  const toNewest = () => setReader(atNewest);
  useImperativeHandle(ref, () => ({ toNewest }), []);
  useLayoutEffect(() => {
    if (!last) list.current?.scrollTo(0, 0);
  }, [last]);

  const told = useRef(lines);
  const hear = useEffectEvent((lines: readonly Line[]) => {
    const [before, latest] = [told.current, lines.at(-1)];
    told.current = lines;
    if (latest && latest !== before.at(-1) && lines.length > before.length && isOwn?.(latest)) toNewest();
  });
  useLayoutEffect(() => hear(lines), [lines]);

  const isAway = () => (list.current?.scrollTop ?? 0) < -1;
  const stay = () => setReader((reader) => (reader.last ? reader : { ...reader, last: lines.at(-1) }));
  const letGo = () => {
    if (touch.current.holds || isAway()) return;
    setReader(({ last: _, ...reader }) => (reader.below ? atNewest : reader));
  };
  /** What lies under a finger stays there until its tap is over, at the newest line too. */
  const onTouch = ({ touches }: { touches: { length: number } }) => {
    touch.current = { holds: touches.length > 0, moved: Date.now() };
    if (touches.length) stay();
    else setTimeout(letGo, 100); // the tap's click comes after its touch
  };
  const onScroll = () => {
    touch.current.moved = Date.now();
    const { height = 0, bottom: end = 0 } = list.current?.getBoundingClientRect() ?? {};
    if (height === view.current.height) view.current = { top: list.current?.scrollTop ?? 0, height, end }; // else it has just been resized
    if (isAway()) stay();
    else if (last && !touch.current.holds) toNewest();
  };
  /** A keyboard or a panel takes its room from below, and moves the lines only where it would hide the newest. A bar above moves none. */
  const onResize = useEffectEvent(() => {
    const box = list.current;
    const { height = 0, bottom: end = 0 } = box?.getBoundingClientRect() ?? {};
    if (!box || !height) return; // a covered page has no sizes
    const before = view.current;
    const top = last && before.height ? before.top + end - before.end : 0;
    if (Math.abs(box.scrollTop - top) > 1) box.scrollTop = top; // only some browsers do so by themselves
    view.current = { top: box.scrollTop, height, end };
  });
  useEffect(() => {
    if (!list.current) return;
    const watch = new ResizeObserver(() => onResize());
    watch.observe(list.current);
    return () => watch.disconnect();
  }, []);
  /** Draws more lines at one end, and none that are twice as far away as those that come. */
  const draws = (older: number, newer: number) => {
    const view = list.current?.getBoundingClientRect();
    if (!view?.height) return;
    let [from, to] = [start - older, Math.min(newest, end + newer)];
    for (const [at, row] of [...(rows.current?.children ?? [])].entries()) {
      const [line, { top, bottom, height }] = [lines[start + at], row.getBoundingClientRect()];
      if (line) heights.set(line, height);
      if (bottom < view.top - 2 * ahead) from = start + at + 1;
      if (last && top > view.bottom + 2 * ahead) to = Math.min(to, start + at);
    }
    const [up, down] = [start - from, to - end];
    startTransition(() =>
      setReader((reader) => {
        if (last && !reader.last) return reader; // he has gone back meanwhile
        return { ...reader, drawn: Math.max(step, reader.drawn + up + down), below: Math.max(0, reader.below - down) };
      }),
    );
  };
  const onNearTop = () => {
    if (!start) onOlder?.();
    draws(step, 0);
  };
  const onNearEnd = () => draws(0, step);

  const waits = newest < lines.length;
  const follow = useEffectEvent(() => {
    const { holds, moved } = touch.current;
    if (patience && !holds && Date.now() - moved >= patience) toNewest();
  });
  useEffect(() => {
    if (!waits || !patience) return;
    const timer = setInterval(follow, 500);
    return () => clearInterval(timer);
  }, [waits, patience]);

  const emptied = lines.slice(end, newest).reduce((sum, line) => sum + (heights.get(line) ?? usualHeight), 0);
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
          {(start > 0 || onOlder) && (
            <Near
              key={start && !last ? `newest ${drawn}` : first && keyOf(first)}
              margin={ahead}
              height={start * usualHeight}
              onNear={onNearTop}
            />
          )}
          <div ref={rows}>
            <Rows
              lines={lines.slice(start, end)}
              keyOf={keyOf as (line: object) => string | number}
              draw={draw as (line: object) => ReactNode}
            />
          </div>
          {end < newest && next && <Near key={`end ${keyOf(next)}`} margin={ahead} height={emptied} onNear={onNearEnd} />}
        </div>
      </div>
      {waits && (
        <button type="button" className={css.newer} onClick={toNewest}>
          {lines.length - newest} 条新消息
        </button>
      )}
    </div>
  );
}
