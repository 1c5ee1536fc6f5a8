/*
 * Fills the sheet that explains a skill's score. `open` takes the overall score from the entry's
 * arguments and starts a query for the statistics, bound to the entry's life. `View` hands that
 * query to `QueryView` and draws the comparison and the spread from the loaded result.
 */
import { observer } from "mobx-react-lite";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { loadScoreStatistics } from "../skillApi";
import css from "./SkillStarPanel.module.css";
import { Star } from "./Star";
import { scoreNames } from "./StarSimple";
import { percentagesOf, percentDifference } from "./shares";

/**
 * Follows whatever `loadScoreStatistics` returns, so a field changed there is checked here too.
 */
type Score = Awaited<ReturnType<typeof loadScoreStatistics>>;

/**
 * The score is passed in by the opener and not loaded again, so it is the one that the skill page
 * showed.
 */
export const open = ({ args: { uid, cid, score }, life }: Entry<{ uid: number; cid: number; score: number }>) => ({
  score,
  loaded: new Query<Score>(life, (signal) => loadScoreStatistics(uid, cid, signal)),
});

/** How the ratings are spread, and the companion's scores compared with all who offer the same. */
export const View = observer(function SkillStarPanel({ model: { score, loaded } }: { model: ReturnType<typeof open> }) {
  // The difference is printed without a sign, so the word before it tells the direction: 4.8
  // against 4 reads as high with 20.00%, and equal scores count as high with 0.00%. The spread
  // starts with five stars, hence `5 - at`: counts of 6, 2, 0, 0, 2 give 60% for five stars and
  // 20% for one star.
  return (
    <section className={css.panel} data-own-height>
      <QueryView of={loaded}>
        {({ guests, spread, scores }) => (
          <>
            <div>
              {scores.map(({ own, usual }, at) => (
                <p key={at}>
                  {R.string(scoreNames[at] ?? "score")}
                  <NumText>{own.toFixed(2)}</NumText>
                  <small data-high={own >= usual}>
                    {R.string("than_the_same_category")}
                    {R.string(own >= usual ? "hight" : "low")} <NumText>{percentDifference(own, usual)}%</NumText>
                  </small>
                </p>
              ))}
            </div>
            <div className={css.spread}>
              <header>
                <Star value={score} />
                <NumText>{score.toFixed(2)}</NumText>
                <small>
                  {guests}
                  {R.string("people_unit")}
                </small>
              </header>
              {percentagesOf(spread).map((share, at) => (
                <p key={at}>
                  <span className={css.stars}>
                    <Star value={5 - at} size={10} />
                  </span>
                  <NumText>
                    {5 - at}
                    {R.string("stars_unit")}
                  </NumText>
                  <i className={css.bar}>
                    <b style={{ width: `${share}%` }} />
                  </i>
                  <NumText>{share.toFixed(1)}%</NumText>
                </p>
              ))}
            </div>
          </>
        )}
      </QueryView>
    </section>
  );
});
