import { type ReactNode, useRef } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import { scrollerOf } from "../../toolkit/scrollerOf";
import { useAsyncAction } from "../loading/useAsyncAction";
import { Picture } from "../pictures/Picture";
import css from "./SwipeRow.module.css";

interface Props {
  children: ReactNode;
  onTap?: (() => unknown) | undefined;
  /** Label of the button that removes the row. */
  label: string;
  icon: string;
  remove(): Promise<unknown>;
  /** Called when the row is removed and has folded, so that the list can drop it. */
  onFolded(): void;
}

/** A row that can be swiped to the left, to show a button that removes it. */
export function SwipeRow({ children, onTap, label, icon, remove, onFolded }: Props) {
  const row = useRef<HTMLDivElement>(null);
  const removal = useAsyncAction();
  const close = () => row.current?.scrollTo({ left: 0, behavior: motionLevel() === "all" ? "smooth" : "instant" });

  /** Closes the swiped row when the user scrolls the list. */
  const onScroll = () => {
    if (!row.current?.scrollLeft) return;
    scrollerOf(row.current)?.addEventListener("scroll", close, { once: true, passive: true });
  };

  const onRemove = async () => {
    close();
    await remove();
    // folds the row to 1px, not 0, or else the list would treat the next row as invisible
    const height = [`${row.current?.offsetHeight ?? 0}px`, "1px"];
    await row.current?.animate({ height }, { duration: motionLevel() === "all" ? 200 : 0, fill: "forwards" }).finished;
    onFolded();
  };

  return (
    <div ref={row} className={css.row} onScroll={onScroll}>
      {onTap ? (
        <button type="button" className={css.content} onClick={() => onTap()}>
          {children}
        </button>
      ) : (
        <div className={css.content}>{children}</div>
      )}
      <button type="button" className={css.remove} onClick={() => removal.run(onRemove)}>
        <Picture src={icon} width={20} />
        {label}
      </button>
    </div>
  );
}
