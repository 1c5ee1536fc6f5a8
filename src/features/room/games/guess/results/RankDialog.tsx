/*
 * Shows the final ranking of a game as a dialog. `open` hands the list of scores over as the
 * model, and `View` draws one row per entry. The list is shown in the order received, without
 * sorting, so the place of an entry is its rank.
 */
import { observer } from "mobx-react-lite";
import { Avatar } from "../../../../../kit/people/Avatar";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import type { GuessScore } from "./readGuessScore";
import css from "./results.module.css";

export function open(entry: Entry<GuessScore[]>) {
  entry.ground = "none";
  return entry.args;
}

/**
 * The index is the rank minus one, so the order matters.
 */
const medals = ["guess/rank_1.png", "guess/rank_2.png", "guess/rank_3.png"] as const;

export const View = observer(function RankDialog({ model: ranks }: { model: GuessScore[] }) {
  return (
    <section className={css.ranks}>
      <span className={css.title}>
        <Picture src={R.imagePath("guess/rank_title.png")} width={64} />
      </span>
      <h2>{R.string("room_rank")}</h2>
      <ol>
        {ranks.map(({ uid, icon, name, score, thumbsUpCount }, index) => {
          // Undefined from the fourth row on: index 3 has no medal, and the row shows the number 4
          // instead of a picture.
          const medal = medals[index];
          return (
            <li key={uid}>
              <i>{medal ? <Picture src={R.imagePath(medal)} width={26} alt={`${index + 1}`} /> : index + 1}</i>
              <Avatar icon={icon} size={44} />
              <b>{name}</b>
              <span>{R.string("room_few_score", score)}</span>
              <Picture src={R.imagePath("guess/ic_like.png")} width={20} alt={R.string("room_like")} />
              <span>x{thumbsUpCount}</span>
            </li>
          );
        })}
      </ol>
    </section>
  );
});
