/*
 * Draws a card with three buttons, for the love, noble and sweet rankings, from the result of one
 * query. Each button shows its leaders and opens its ranking by type. As an observer, the card
 * redraws when the query gets a value or a new one after a reload.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { getManager } from "../../base/managers";
import type { Query } from "../../kit/loading/Query";
import { TitleBadge } from "../../kit/marks/TitleBadge";
import { Avatar } from "../../kit/people/Avatar";
import { PairFaces } from "../../kit/people/PairFaces";
import { Picture } from "../../kit/pictures/Picture";
import { R } from "./R";
import css from "./TopRank.module.css";
import type { loadLeaders } from "./topRankApi";

/**
 * Derived from the loader's result, so a change there shows up here as a type error. The loader is
 * imported as a type only and adds no code.
 */
export type Leaders = Awaited<ReturnType<typeof loadLeaders>>;

/**
 * The type goes to the rank manager as it stands; the noble ranking goes by "title" there. The
 * label names the button for screen readers.
 */
const Slot = ({ type, label, children }: { type: string; label: string; children: ReactNode }) => (
  <button type="button" aria-label={label} onClick={() => getManager("rank").showRank(type)}>
    {children}
  </button>
);

const Pair = ({ icons, picture, label }: { icons: string[]; picture: string; label: string }) => {
  // A ranking may have fewer than two icons; the missing faces get an empty icon, so the pair
  // keeps its two places.
  const [one = "", other = ""] = icons;
  return (
    <>
      <span className={css.faces}>
        <PairFaces
          size={34}
          pair={[
            { icon: one, name: "" },
            { icon: other, name: "" },
          ]}
        />
        <span className={css.mark}>
          <Picture src={picture} width={18} />
        </span>
      </span>
      <span className={css.label}>{label}</span>
    </>
  );
};

/** The leaders of the rankings, above the lists of rooms. Empty if they could not be loaded. */
export const TopRank = observer(function TopRank({ of }: { of: Query<Leaders> }) {
  // Also applies while the first load is running; the card's element is there from the start.
  if (!of.value) return <div className={css.card} />;
  // The noble leader has a badge only for a title above 0; with 0 the plain label of the ranking
  // takes its place.
  const { love, noble, sweet } = of.value;
  return (
    <div className={css.card}>
      <Slot type="love" label={R.string("top_love")}>
        <Pair icons={love} picture={R.imagePath("top_icon4.png")} label={R.string("top_love")} />
      </Slot>
      <Slot type="title" label={R.string("top_noble")}>
        <span className={css.noble} data-title={noble.title}>
          <Avatar icon={noble.icon} size={38} />
        </span>
        {noble.title > 0 ? <TitleBadge title={noble.title} /> : <span className={css.label}>{R.string("top_noble")}</span>}
      </Slot>
      <Slot type="sweet" label={R.string("top_sweet")}>
        <Pair icons={sweet} picture={R.imagePath("top_icon3.png")} label={R.string("top_sweet")} />
      </Slot>
    </div>
  );
});
