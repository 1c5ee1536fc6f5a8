import type { CSSProperties } from "react";
import css from "./vipBackgroundProps.module.css";

/** Props for an element with the colour of a VIP level as its background, and readable text on it. */
export const vipBackgroundProps = (level: number, color: string, className = "") => ({
  className: `${css.ground} ${className}`,
  "data-bright": level >= 41,
  style: { "--level": color } as CSSProperties,
});
