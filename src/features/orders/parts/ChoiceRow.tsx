/*
 * Draws a button with a title, the current value and a picture at its end. `onTap` is called
 * without the click event, so a handler with optional parameters does not receive it.
 */
import type { ReactNode } from "react";
import { R } from "../../../base/R";
import { Picture } from "../../../kit/pictures/Picture";
import css from "./rows.module.css";

interface Props {
  title: string;
  children: ReactNode;
  onTap(): unknown;
}

/** A row of an order whose value can be changed. */
export const ChoiceRow = ({ title, children, onTap }: Props) => (
  <button type="button" className={css.row} onClick={() => onTap()}>
    {title}
    <span className={css.value}>{children}</span>
    <Picture src={R.imagePath("go.svg")} width={16} />
  </button>
);
