/*
 * Draws one ranking as a paged list, choosing the row component by the ranking's name. Rows look
 * up their own place in the ranking, so a removal renumbers them without a new draw function.
 */
import { observer } from "mobx-react-lite";
import { type ComponentType, useState } from "react";
import { EndOfList } from "../../kit/lists/EndOfList";
import { PagedView } from "../../kit/lists/PagedView";
import { RankingPrivacySwitch } from "../../kit/people/RankingPrivacySwitch";
import type { KeyedRow, Ranking, RankingName } from "./Ranking";
import css from "./RankingView.module.css";
import { CoupleCard } from "./rows/CoupleCard";
import { LoveItem } from "./rows/LoveItem";
import { LuckyItem } from "./rows/LuckyItem";
import { NobleItem, PopularItem } from "./rows/PersonItems";
import { SweetItem } from "./rows/SweetItem";

export interface RankingRowProps<Row> {
  row: Row;
  place: number;
}

/**
 * The rows differ in type, so `never` lets their components share a table; name and loader must
 * match.
 */
const rows: Record<RankingName, ComponentType<RankingRowProps<never>>> = {
  all: LoveItem,
  lucky: LuckyItem,
  sweet: SweetItem,
  title: NobleItem,
  defend: CoupleCard,
  hot: PopularItem,
};

/** A row with its place, which changes when a row above it disappears. */
const Placed = observer(function Placed({
  row,
  of,
  draw: Row,
}: {
  row: KeyedRow;
  of: Ranking;
  draw: ComponentType<RankingRowProps<never>>;
}) {
  // Place 0 is for a row that is no longer in the list.
  return <Row row={row as never} place={of.places.get(row) ?? 0} />;
});

export const RankingView = observer(function RankingView({ name, of }: { name: RankingName; of: Ranking }) {
  // Keeps one draw function across renders, so `name` and `of` must stay the same while this is
  // mounted.
  const [draw] = useState(() => (row: KeyedRow) => <Placed row={row} of={of} draw={rows[name]} />);
  return <PagedView of={of.list} draw={draw} head={<div className={css.top} />} foot={<Foot of={of} />} />;
});

/**
 * A ranking with neither pages nor a switch gets no foot.
 */
const Foot = observer(function Foot({ of: { isPaged, hiding } }: { of: Ranking }) {
  return isPaged ? <EndOfList /> : hiding && <RankingPrivacySwitch of={hiding} />;
});
