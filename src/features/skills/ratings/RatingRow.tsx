/*
 * Draws one rating: who gave it, its stars, its words and tags, and its date. A tap on the avatar
 * opens that person's page, and a tap on the stars opens a sheet with the three single scores.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { formatDateDis } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { Rating } from "../skillApi";
import { Tags } from "../Tags";
import css from "./RatingRow.module.css";
import { Star } from "./Star";

export const RatingRow = observer(function RatingRow({ rating }: { rating: Rating }) {
  // `star` is the overall score drawn in the row, while `stars` holds the three scores for the
  // sheet. `lollipops` is compared with undefined because 0 is a value that is shown.
  const { uid, name, icon, star, stars, text, tags, at, lollipops } = rating;
  // The substitute serves display and label. The button tests the raw `name`, so an anonymous
  // author's page cannot be opened.
  const shownName = name || R.string("anonymous_user");
  return (
    <article className={css.rating}>
      <button
        type="button"
        aria-label={R.string("person_page", shownName)}
        disabled={!name}
        onClick={() => getManager("personaldata").openImageScreen(uid)}
      >
        <Avatar icon={icon} size={42} />
      </button>
      <div>
        <header>
          <b>{shownName}</b>
          <button type="button" aria-label={R.string("score")} onClick={() => stack.push("/skillStars", { stars })}>
            <Star value={star} />
          </button>
        </header>
        {(text || tags.length > 0) && (
          <p>
            {text} <Tags tags={tags} />
          </p>
        )}
        <NumText>{formatDateDis(at)}</NumText>
        {lollipops !== undefined && (
          <NumText>
            {R.string("lollipop")} x {lollipops}
          </NumText>
        )}
      </div>
    </article>
  );
});
