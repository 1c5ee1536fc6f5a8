/*
 * Draws a sheet's title and a button that goes one step back on the page stack; `words` is the
 * base `R`, renamed because the game has its own.
 */
import { R as words } from "../../../../../base/R";
import { Picture } from "../../../../../kit/pictures/Picture";
import { stack } from "../../../../../toolkit/stack";
import { R } from "../R";
import css from "./SheetHead.module.css";

export const SheetHead = ({ title }: { title: string }) => (
  <header className={css.head}>
    <h2>{title}</h2>
    <button type="button" aria-label={words.string("base_close")} onClick={() => stack.back()}>
      <Picture src={R.imagePath("ic_script_close.svg")} width={18} />
    </button>
  </header>
);
