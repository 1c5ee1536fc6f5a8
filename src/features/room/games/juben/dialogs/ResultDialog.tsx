/*
 * Shows the outcome of a vote for a moment, as a picture with a text. `open` sets a timer on the
 * entry's life that closes it after 1000 ms, and a tap on the result closes it sooner.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { runAfter } from "../../../../../toolkit/timers";
import type { JubenVoteOutcome } from "../jubenApi";
import { outcomeText } from "../outcomeText";
import { R } from "../R";
import css from "./ResultDialog.module.css";

export function open(entry: Entry<JubenVoteOutcome>) {
  entry.ground = "none";
  runAfter(1000, entry.life, () => entry.close());
  return entry;
}

export const View = observer(function ResultDialog({ model: { args, close } }: { model: Entry<JubenVoteOutcome> }) {
  const { isEscape, isWon } = args;
  // A lost escape gives "escape_lost.png"; `as const` keeps the four possible names as literal
  // types.
  const picture = `${isEscape ? "escape" : "reason"}_${isWon ? "won" : "lost"}.png` as const;
  return (
    <button type="button" className={css.result} data-won={isWon} onClick={() => close()}>
      <Picture src={R.imagePath(picture)} width={110} />
      {outcomeText(args)}
    </button>
  );
});
