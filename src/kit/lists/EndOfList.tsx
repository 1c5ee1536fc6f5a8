import { Resources } from "../../base/R";
import css from "./PagedView.module.css";

const R = new Resources({ strings: { no_more_data: "没有更多了" } });

export const EndOfList = () => <p className={css.end}>{R.string("no_more_data")}</p>;
