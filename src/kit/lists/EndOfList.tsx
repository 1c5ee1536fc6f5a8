import { Resources } from "../../base/R";
import css from "./PagedView.module.css";

const R = new Resources({ strings: { no_more_data: "没有更多了" } });

/** Says below the last row that it is the last. */
export const EndOfList = () => <p className={css.end}>{R.string("no_more_data")}</p>;
