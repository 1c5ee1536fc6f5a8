import type { CSSProperties } from "react";
import css from "./vipBackgroundProps.module.css";

/** What an element needs to have the colour of a VIP level behind its words, so that they can be read. */
export const vipBackgroundProps = (level: number, color: string, className = "") => ({
  className: `${css.ground} ${className}`,
  "data-bright": level >= 41,
  style: { "--level": color } as CSSProperties,
});
