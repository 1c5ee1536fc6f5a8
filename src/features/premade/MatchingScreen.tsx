/*
 * Shows a running search: the time so far, the number of players found and a button to give up.
 * `open` creates the `MatchingModel`, which does the searching and closes the page, while the view
 * just reads from it.
 */
import { observer } from "mobx-react-lite";
import { Session } from "../../base/Session";
import { Avatar } from "../../kit/Avatar";
import { AnimatedRipple } from "../../kit/motion/AnimatedRipple";
import { Picture } from "../../kit/Picture";
import type { Entry } from "../../toolkit/PageStack";
import { MatchingModel } from "./MatchingModel";
import css from "./MatchingScreen.module.css";
import { R } from "./R";

export const open = (entry: Entry<{ category: string }>) => new MatchingModel(entry);

export const View = observer(function MatchingScreen({ model }: { model: MatchingModel }) {
  // `close` can be taken off the model because `autoBind` ties it to its instance. Reading the
  // values here, inside the observer, redraws the page when they change.
  const { players, time, close } = model;
  // As long as the count is 0, the title says that the search is running.
  return (
    <main className={css.page}>
      <button type="button" className={css.close} aria-label={R.string("premade_close")} onClick={close}>
        <Picture src={R.imagePath("close.svg")} />
      </button>
      <h1>{players ? R.string("premade_has_matched", players) : R.string("premade_is_matching")}</h1>
      <time>{time}</time>
      <div className={css.search}>
        <AnimatedRipple size={375} color="#fff" />
        <span className={css.face}>
          <Avatar icon={Session.icon} size={96} />
        </span>
      </div>
    </main>
  );
});
