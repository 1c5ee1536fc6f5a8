import { Crown } from "./Crown";
import { R } from "./R";
import css from "./TitleBadge.module.css";

/** Badge of a user's noble title, from 1 to 5. */
export function TitleBadge({ title }: { title: number }) {
  const name = R.array("rank_title_array")[title - 1];
  return name ? (
    <span className={css.badge} data-title={title}>
      <Crown />
      {name}
    </span>
  ) : null;
}
