import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { after } from "../../../../../toolkit/timers";
import type { Outcome } from "../jubenApi";
import { outcomeOf } from "../outcomeOf";
import { R } from "../R";
import css from "./ResultDialog.module.css";

/** It says its one thing, and goes. */
export function open(entry: Entry<Outcome>) {
  entry.ground = "none";
  after(1000, entry.life, () => entry.close());
  return entry;
}

export const View = observer(function ResultDialog({ model: { args, close } }: { model: Entry<Outcome> }) {
  const { isEscape, isWon } = args;
  const picture = `${isEscape ? "escape" : "reason"}_${isWon ? "won" : "lost"}.png` as const;
  return (
    <button type="button" className={css.result} data-won={isWon} onClick={() => close()}>
      <Picture src={R.imagePath(picture)} width={110} />
      {outcomeOf(args)}
    </button>
  );
});
