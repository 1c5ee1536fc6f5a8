import { type ReactNode, useRef } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import { scrollerOf } from "../../toolkit/scrollerOf";
import { useAsyncAction } from "../loading/useAsyncAction";
import { Picture } from "../pictures/Picture";
import css from "./SwipeRow.module.css";

interface Props {
  children: ReactNode;
  onTap?: (() => unknown) | undefined;
  /** What the way to remove it says and shows. */
  label: string;
  icon: string;
  remove(): Promise<unknown>;
  /** It is removed and has folded: its list can let it go. */
  onFolded(): void;
}

/** A row that follows the finger left and shows how to remove it. */
export function SwipeRow({ children, onTap, label, icon, remove, onFolded }: Props) {
  const row = useRef<HTMLDivElement>(null);
  const removal = useAsyncAction();
  const close = () => row.current?.scrollTo({ left: 0, behavior: motionLevel() === "all" ? "smooth" : "instant" });

  /** Whoever reads on has changed his mind. */
  const onScroll = () => {
    if (!row.current?.scrollLeft) return;
    scrollerOf(row.current)?.addEventListener("scroll", close, { once: true, passive: true });
  };

  const onRemove = async () => {
    close();
    await remove();
    // of no height at all, the list would take the next row for one that nobody can see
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
