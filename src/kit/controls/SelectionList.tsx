import { type CSSProperties, useRef, useState } from "react";
import { useScrollEnd } from "../../toolkit/useScrollEnd";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import css from "./SelectionList.module.css";

interface Props {
  items: readonly { title: string; icon: string }[];
  /** Called after each tap, and when a scroll has come to rest. */
  onSelectionChanged?(index: number): void;
  leadingInset: number;
  trailingInset: number;
  spacing: number;
}

/** How long after a tap scrolling counts as its animation and selects nothing, in milliseconds. */
const tapTime = 500;

/** A strip of chips. A tap centres one, a scroll selects the one after the first visible chip. */
export function SelectionList({ items, onSelectionChanged, leadingInset, trailingInset, spacing }: Props) {
  const strip = useRef<HTMLDivElement>(null);
  const tapped = useRef(Number.NEGATIVE_INFINITY);
  const [selected, setSelected] = useState(0);
  const isTap = () => performance.now() - tapped.current < tapTime;

  const tap = (index: number) => {
    tapped.current = performance.now();
    if (index !== selected) {
      setSelected(index);
      requestAnimationFrame(() => {
        const chip = strip.current?.children[index] as HTMLElement | undefined;
        if (!chip || !strip.current) return;
        const left = chip.offsetLeft + (chip.offsetWidth - strip.current.clientWidth) / 2;
        strip.current.scrollTo({ left, behavior: "smooth" });
      });
    }
    onSelectionChanged?.(index);
  };
  const inView = () => {
    if (!strip.current) return selected;
    const { scrollLeft, scrollWidth, clientWidth, children } = strip.current;
    // selects the last chip shortly before the end, because the selected chip is larger and moves the end
    if (scrollWidth - clientWidth - scrollLeft < Math.min(trailingInset, scrollLeft)) return items.length - 1;
    const start = (children[0] as HTMLElement | undefined)?.offsetLeft ?? 0;
    const passed = [...children].filter((chip) => {
      const { offsetLeft, offsetWidth } = chip as HTMLElement;
      return offsetLeft - start + offsetWidth + spacing < scrollLeft;
    });
    return Math.min(passed.length + 1, items.length - 1);
  };
  const tellRest = useScrollEnd(() => isTap() || onSelectionChanged?.(inView()));
  const onScroll = () => {
    if (isTap()) return;
    setSelected(inView());
    tellRest();
  };
  const style = { "--spacing": `${spacing}px`, padding: `0 ${trailingInset}px 0 ${leadingInset}px` } as CSSProperties;

  return (
    <div ref={strip} className={css.strip} style={style} role="tablist" onScroll={onScroll}>
      {items.map(({ title, icon }, index) => (
        <button
          key={title}
          type="button"
          role="tab"
          aria-selected={index === selected}
          className={css.chip}
          onClick={() => tap(index)}
        >
          <CachedNetworkImage imageUrl={icon} width={index === selected ? 30 : 24} fit="fill" />
          {title}
        </button>
      ))}
    </div>
  );
}
