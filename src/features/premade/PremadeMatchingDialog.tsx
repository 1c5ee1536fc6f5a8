/*
 * Shows a running search: its time, the players matched so far, ripples around the user's picture
 * and, once the model says so, other games to try. `open` registers the search for a reload and
 * then makes the model, which supplies everything that changes. Only the random layout of the
 * ripples is kept in a component.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Session } from "../../base/session/Session";
import { AnimatedRipple } from "../../kit/motion/AnimatedRipple";
import { Avatar } from "../../kit/people/Avatar";
import { Picture } from "../../kit/pictures/Picture";
import type { Entry } from "../../toolkit/PageStack";
import { MatchingModel } from "./MatchingModel";
import { ongoingSearch } from "./ongoingSearch";
import css from "./PremadeMatchingDialog.module.css";
import { PremadeTryOthersLayout } from "./PremadeTryOthersLayout";
import { R } from "./R";

export function open(entry: Entry<{ category: string; wait?: number | undefined }>) {
  // While the entry lives, leaving the document notes the category, user and time in
  // `sessionStorage`; when the entry's life ends, the note is removed. So a reload can continue
  // the search, but not after the page was closed.
  ongoingSearch.keep(entry.args.category, entry.life);
  return new MatchingModel(entry);
}

export const View = observer(function PremadeMatchingDialog({ model }: { model: MatchingModel }) {
  const { players, time, offersOthers, leaveFor, close } = model;
  return (
    <main className={css.page}>
      <button type="button" className={css.close} aria-label={R.string("premade_close")} onClick={close}>
        <Picture src={R.imagePath("close.svg")} />
      </button>
      <h1>{players ? <Matched players={players} /> : R.string("premade_is_matching")}</h1>
      <time>{time}</time>
      <Search />
      <div className={css.others}>{offersOthers && <PremadeTryOthersLayout busy={leaveFor.busy} onTap={leaveFor.run} />}</div>
    </main>
  );
});

const Matched = ({ players }: { players: number }) => (
  <>
    {R.string("premade_has_matched")} <em>{players}</em> {R.string("premade_people")}
  </>
);

const place = () => ({ left: `${Math.random() * 100}%`, top: `${Math.random() * 100}%` });
/**
 * A random 0.75 gives a size of 24, while 0.2 would give 6.4 and is raised to 12. The differing
 * delays keep the ripples from pulsing together.
 */
const littleRipple = (_: unknown, id: number) => ({
  id,
  place: place(),
  size: Math.max(12, Math.random() * 32),
  delay: Math.random() * 2000,
});

/** Ripples that spread from the user's picture, with smaller ones around it as if players were answering. */
function Search() {
  // Drawn once per mount by the initializer. The page renders again whenever the time changes, and
  // new random places would make the ripples jump.
  const [ripples] = useState(() => Array.from({ length: 7 }, littleRipple));
  return (
    <div className={css.search}>
      <Picture src={R.imagePath("matching_bg.svg")} width={375} />
      {ripples.map(({ id, place, size, delay }) => (
        <span key={id} className={css.little} style={place}>
          <AnimatedRipple size={size} color="#fff" delay={delay} />
        </span>
      ))}
      <AnimatedRipple size={375} color="#fff" />
      <span className={css.face}>
        <Avatar icon={Session.icon} size={96} />
      </span>
    </div>
  );
}
