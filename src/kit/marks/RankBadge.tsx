import { NumText } from "./NumText";
import css from "./RankBadge.module.css";

/** Position in a ranking. The first three are gold, silver and bronze, unless `plain` is set. */
export const RankBadge = ({ place, plain = false }: { place: number; plain?: boolean }) => (
  <span className={css.place} data-place={plain ? 0 : place}>
    <NumText>{place}</NumText>
  </span>
);
