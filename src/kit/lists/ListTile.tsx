import type { ReactNode } from "react";
import { R } from "../../base/R";
import { longPressProps } from "../../toolkit/pressable";
import { useAsyncAction } from "../loading/useAsyncAction";
import { Picture } from "../pictures/Picture";
import css from "./ListTile.module.css";

interface Props {
  title: ReactNode;
  /** An icon or avatar at the start of the row. */
  leading?: ReactNode;
  /** The value at the end of the row. */
  subTitle?: ReactNode;
  hasArrow?: boolean;
  onTap?: (() => unknown) | undefined;
  /** Called after a long press. */
  onHold?: (() => unknown) | undefined;
}

/** A row that opens something, and ignores further taps meanwhile. For a setting and its value use `LineSetting`. */
export function ListTile({ title, leading, subTitle, hasArrow = true, onTap, onHold }: Props) {
  const { run } = useAsyncAction();
  return (
    <button
      type="button"
      className={css.tile}
      disabled={!onTap}
      onClick={() => run(() => onTap?.())}
      {...(onHold && longPressProps(() => run(onHold)))}
    >
      {leading}
      <span className={css.title}>{title}</span>
      <span className={css.value}>{subTitle}</span>
      {hasArrow && <Picture src={R.imagePath("go.svg")} width={16} />}
    </button>
  );
}
