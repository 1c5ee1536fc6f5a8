/*
 * Draws the rows of the two rankings of single people, nobles and popular users. Both show the
 * place, the portrait and the shared Facts, and a tap on the row opens the person's images. They
 * differ at the end, with a title badge for nobles and a score for popular users, whose reason for
 * fame also stands beside the name.
 */
import type { ReactNode } from "react";
import { NumText } from "../../../kit/marks/NumText";
import { RankBadge } from "../../../kit/marks/RankBadge";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { RankingRowProps } from "../RankingView";
import type { NobleRow, PopularRow, RankedPerson } from "../rankApi";
import { popularityLabel } from "./popularityLabel";
import { RankingRow } from "./RankingRow";
import css from "./RankingRow.module.css";
import { showImage } from "./taps";

/**
 * An empty sign leaves out its paragraph. The last-seen text appears only for people who are
 * offline, followed by a space to part it from the city.
 */
const Facts = ({ of: { name, sign, isOnline, lastSeen, city }, fame }: { of: RankedPerson; fame?: ReactNode }) => (
  <div className={css.facts}>
    <p className={css.name}>
      <b>{name}</b>
      {fame}
    </p>
    {sign && <p>{sign}</p>}
    <p className={css.small}>
      {isOnline && <i />}
      {isOnline ? R.string("rank_online_now") : `${lastSeen} `}
      {city}
    </p>
  </div>
);

export const NobleItem = ({ row, place }: RankingRowProps<NobleRow>) => (
  <RankingRow label={row.name} onTap={() => showImage(row.uid)}>
    <RankBadge place={place} />
    <Avatar icon={row.icon} size={56} />
    <Facts of={row} />
    <span className={css.noble}>
      <TitleBadge title={row.title} />
    </span>
  </RankingRow>
);

/** What a person is popular for, or the badge of a noble. */
function Fame({ of }: { of: PopularRow }) {
  // Must come before the label, which is empty for "title". For this fame the level is the number
  // of the title.
  if (of.fame === "title") return <TitleBadge title={of.level} />;
  const text = popularityLabel(of);
  // Null for an empty label, so that no empty tag is drawn beside the name.
  return text ? <span className={css.fame}>{text}</span> : null;
}

export const PopularItem = ({ row, place }: RankingRowProps<PopularRow>) => (
  <RankingRow label={row.name} onTap={() => showImage(row.uid)}>
    <RankBadge place={place} />
    <Avatar icon={row.icon} size={56} />
    <Facts of={row} fame={<Fame of={row} />} />
    <span className={css.score}>
      <Picture src={R.imagePath("fire2.png")} width={14} color="amber" />
      <NumText>{row.score}</NumText>
    </span>
  </RankingRow>
);
