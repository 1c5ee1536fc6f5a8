/*
 * Shows the text of the limit that was reached, so "day" gives `juveniles_day`. `open` locks the
 * entry against dismissal and leaving, then returns it as the model.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./juveniles.module.css";

type Limit = Entry<{ limit: "night" | "day" }>;

/** Nothing closes it but the end of the login. */
export function open(entry: Limit) {
  entry.dismissible = false;
  entry.mayLeave = () => false;
  return entry;
}

export const View = observer(function BlockDialog({ model }: { model: Limit }) {
  return <p className={css.block}>{R.string(`juveniles_${model.args.limit}`)}</p>;
});
