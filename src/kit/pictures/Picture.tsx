import type { CSSProperties, SyntheticEvent } from "react";
import { motionLevel } from "../../toolkit/motionLevel";
import css from "./Picture.module.css";

interface Props {
  /** From a package's `R.imagePath`. */
  src: string | undefined;
  width?: number | undefined;
  height?: number | undefined;
  /** A role of the theme, such as `brand`: for icons, which are drawn in one colour. */
  color?: string | undefined;
  /** Without it the picture is decoration and has no name. */
  alt?: string | undefined;
}

/** One that cannot be fetched now leaves its place empty, where browsers would draw a torn page, until the line is back. */
const hide = ({ currentTarget: picture }: SyntheticEvent<HTMLImageElement>) => {
  const tries = Number(picture.dataset.tries ?? 0);
  picture.dataset.tries = `${tries + 1}`;
  picture.style.visibility = "hidden";
  picture.onload = () => picture.style.removeProperty("visibility");
  // some never come: those are asked for ever more rarely
  setTimeout(() => picture.isConnected && picture.setAttribute("src", picture.src), 5000 * 2 ** tries);
};

/** A named picture of the app itself. A missing one draws nothing. */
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
