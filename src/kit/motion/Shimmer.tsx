import type { CSSProperties, ReactNode } from "react";
import css from "./Shimmer.module.css";

type ShimmerDirection = "ltr" | "rtl" | "ttb" | "btt";

interface Props {
  children: ReactNode;
  /** Duration of one run, in milliseconds. */
  period: number;
  direction?: ShimmerDirection;
  /** The stops of a CSS gradient, from left to right or from top to bottom. */
  gradient: string;
  /** 0: without end. */
  loopCount?: number;
  /** The child's shape, which limits the light: the radius of its corners, or the address of its picture. */
  radius?: number;
  mask?: string;
}

/** A glint of light that moves across its child. */
export function Shimmer({ children, period, direction = "ltr", gradient, loopCount = 0, radius, mask }: Props) {
  const style = {
    "--period": `${period}ms`,
    "--gradient": gradient,
    "--towards": /tb|bt/.test(direction) ? "bottom" : "right",
    "--loops": loopCount > 0 ? loopCount : "infinite",
    borderRadius: radius,
  } as CSSProperties;
  const shape = mask ? { mask: `url("${mask}") center / contain no-repeat` } : undefined;
  return (
    <span className={css.shimmer} style={style}>
      {children}
      <span
        className={css.clip}
        style={shape}
        data-axis={/tb|bt/.test(direction) ? "y" : "x"}
        data-backwards={/rtl|btt/.test(direction)}
      >
        <span className={css.glint} />
      </span>
    </span>
  );
}
