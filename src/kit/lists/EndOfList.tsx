import { Resources } from "../../base/R";
import css from "./PagedView.module.css";

const R = new Resources({ strings: { no_more_data: "没有更多了" } });

/** Tells below the last row that there are no more. */
export const EndOfList = () => <p className={css.end}>{R.string("no_more_data")}</p>;
