/*
 * Draws an avatar with a winged SVG frame and hands the level to the stylesheet as data-level.
 */
import { Avatar } from "../../kit/Avatar";
import css from "./DefendFrame.module.css";

/**
 * One wing serves for both sides: the matrix turns x into 80 - x, so its start at 19 lands at 61.
 */
const wing = "M19 40C9 39 3 33 1 24C6 28 10 29 14 29C8 25 6 20 6 13C11 20 15 23 21 24Z";

/** Somebody's face between the wings of a guard: gold, silver or brass. */
export const DefendFrame = ({ icon, level }: { icon: string; level: number }) => (
  <span className={css.frame} data-level={level}>
    <Avatar icon={icon} size={50} />
    <svg viewBox="0 0 80 70" aria-hidden="true">
      <path d={wing} />
      <path d={wing} transform="matrix(-1 0 0 1 80 0)" />
      <circle cx="40" cy="33" r="26" />
      <path d="M40 69C32 63 29 60 29 55.5A5.8 5.8 0 0 1 40 53A5.8 5.8 0 0 1 51 55.5C51 60 48 63 40 69Z" />
    </svg>
  </span>
);
