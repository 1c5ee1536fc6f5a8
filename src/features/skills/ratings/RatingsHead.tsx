/*
 * Heads the list of ratings with their count, the skill's score and the tags. The score comes from
 * the skill, while the rest follows the chosen option and changes with it.
 */
import { observer } from "mobx-react-lite";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loading } from "../../../kit/loading/Loading";
import { NumText } from "../../../kit/marks/NumText";
import { stack } from "../../../toolkit/stack";
import type { SkillModel } from "../page/SkillModel";
import { R } from "../R";
import type { Skill } from "../skillApi";
import css from "./RatingsHead.module.css";
import { Star } from "./Star";

/** The number of ratings of the chosen order option, and the tags that customers gave it. */
export const RatingsHead = observer(function RatingsHead({ skill, model }: { skill: Skill; model: SkillModel }) {
  const { uid, pid, score } = skill;
  // All three are undefined while no option is chosen, and then neither loader nor message
  // appears. A failure seen here belongs to an option with `isTapped` set, since otherwise the
  // error replaces the whole page.
  const { answer, value, reload } = model.choice?.ratings ?? {};
  // The count falls back to 0 before anything has loaded, so `data-known` marks whether it is
  // real, and the line about no comments waits for a ready answer.
  const { count = 0, tags = [] } = value ?? {};
  return (
    <section className={css.head}>
      <header>
        <h2 data-known={!!value}>{R.string("comment_count", count)}</h2>
        {score > 1 && (
          <button
            type="button"
            aria-label={R.string("score")}
            onClick={() => stack.push("/skillScore", { uid, cid: pid, score })}
          >
            <Star value={score} />
            <NumText>{Number.isInteger(score) ? score.toFixed(1) : score}</NumText>
          </button>
        )}
      </header>
      {answer?.is === "loading" && <Loading />}
      {answer?.is === "failed" && <ErrorData message={answer.text} onTap={reload} />}
      {answer?.is === "ready" && !count && <p>{R.string("no_comments")}</p>}
      {tags.length > 0 && (
        <ul>
          {tags.map(({ tag, count }) => (
            <li key={tag}>
              {tag} <NumText>{count}</NumText>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
});
