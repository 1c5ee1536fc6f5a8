import type { CSSProperties } from "react";
import { getVipColor } from "../../base/words/getVipColor";
import css from "./VipName.module.css";

interface Props {
  of: { name: string; vip: number };
  /** Chooses the colours for dark backgrounds, or else those for light ones. Both are darkened as far as text needs. */
  dark?: boolean;
  /** Called on a tap on the name. Only for rows that are no buttons themselves. */
  onTap?: (() => unknown) | undefined;
}

/** A name in the colour of the VIP level. */
export function VipName({ of: { name, vip }, dark = true, onTap }: Props) {
  const text = (
    <b className={css.named} style={vip > 0 ? ({ "--level": getVipColor(vip, dark) } as CSSProperties) : undefined}>
      {name}
    </b>
  );
  if (!onTap) return text;
  // no tab stop, because keyboard users can open the same by the avatar beside the name
  return (
    <button type="button" tabIndex={-1} onClick={() => onTap()}>
      {text}
    </button>
  );
}
