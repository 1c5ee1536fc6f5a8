/*
 * Shows the answer, the drawer and his drawing after a turn. `open` wraps the entry in a
 * `ResultModel`, which counts the likes and closes the dialog after ten seconds without one.
 * `View` gives viewers a like button, and the drawer the number of likes.
 */
import { observer } from "mobx-react-lite";
import { Avatar } from "../../../../../kit/people/Avatar";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { Drawing } from "../board/Drawing";
import { R } from "../R";
import { type Result, ResultModel } from "./ResultModel";
import css from "./results.module.css";

/**
 * Creating the model already starts its closing timer and its message listener, so this should run
 * once per dialog.
 */
export function open(entry: Entry<Result>) {
  entry.ground = "none";
  return new ResultModel(entry);
}

export const View = observer(function ResultDialog({ model }: { model: ResultModel }) {
  const { answer, name, icon, trace, canThumbsUp } = model.result;
  // `like` can be taken off the model because it is auto-bound. `likeNum` is also the key of the
  // smile, so each new like mounts it afresh.
  const { likeNum, like } = model;
  return (
    <section className={css.result}>
      <h2 className={css.answer}>
        {R.string("room_answer")}：{answer}
      </h2>
      <p className={css.drawer}>
        <span>
          <Avatar icon={icon} size={30} />
          {likeNum > 0 && (
            <i key={likeNum}>
              <Picture src={R.imagePath("guess/ic_smile.png")} width={22} />
            </i>
          )}
        </span>
        <b>{name}</b>
      </p>
      <div className={css.drawing}>
        <Drawing trace={trace} />
      </div>
      {canThumbsUp ? (
        <button type="button" className={css.like} aria-label={R.string("room_like")} onClick={like}>
          <Picture src={R.imagePath("guess/ic_like_round.png")} width={30} />
        </button>
      ) : (
        <p className={css.like}>+{likeNum}</p>
      )}
    </section>
  );
});
