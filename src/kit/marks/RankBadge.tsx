import { NumText } from "./NumText";
import css from "./RankBadge.module.css";

/** The place in a ranking. The first three stand on gold, silver and bronze, unless it is `plain`. */
export const RankBadge = ({ place, plain = false }: { place: number; plain?: boolean }) => (
  <span className={css.place} data-place={plain ? 0 : place}>
    <NumText>{place}</NumText>
  </span>
);
