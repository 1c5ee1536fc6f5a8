import type { CSSProperties, SyntheticEvent } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import css from "./Picture.module.css";

interface Props {
  /** Address of a picture of the app, from `R.imagePath`. */
  src: string | undefined;
  width?: number | undefined;
  height?: number | undefined;
  /** A colour of the theme, such as `brand`. For icons of one colour. */
  color?: string | undefined;
  /** Name for screen readers. Without it the picture is decoration. */
  alt?: string | undefined;
}

/** Hides a picture that failed to load, as it would look broken, and loads it again until it appears. */
const hide = ({ currentTarget: picture }: SyntheticEvent<HTMLImageElement>) => {
  const tries = Number(picture.dataset.tries ?? 0);
  picture.dataset.tries = `${tries + 1}`;
  picture.style.visibility = "hidden";
  picture.onload = () => picture.style.removeProperty("visibility");
  // at growing intervals, as some pictures never load
  setTimeout(() => picture.isConnected && picture.setAttribute("src", picture.src), 5000 * 2 ** tries);
};

/** A picture of the app itself. Draws nothing without `src`. */
export function Picture({ src, width = 24, height = width, color, alt = "" }: Props) {
  if (!src) return null;
  const [whole = "", still] = src.split("\n");
  const shown = still && motionLevel() === "fades" ? still : whole;
  const [, address = shown, role] = /^(.*)#([\w-]+)$/.exec(shown) ?? [];
  if (!role) return <img key={shown} src={shown} width={width} height={height} alt={alt} draggable={false} onError={hide} />;
  const mask = `url("${address}") center / contain no-repeat`;
  const style = { width, height, mask, "--ink": `var(--${color ?? role})` } as CSSProperties;
  return <span className={css.icon} style={style} {...(alt ? { role: "img", "aria-label": alt } : { "aria-hidden": true })} />;
}
