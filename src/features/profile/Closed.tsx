import { Picture } from "../../kit/Picture";
import css from "./Closed.module.css";
import { closedText } from "./facts";
import { R } from "./R";

/** Stands in place of somebody whose account is closed. */
export const Closed = ({ deleted, text = closedText(deleted) }: { deleted: number; text?: string }) => (
  <div className={css.closed}>
    <Picture src={R.imagePath("forbidden.png")} width={88} />
    <p>{text}</p>
  </div>
);
