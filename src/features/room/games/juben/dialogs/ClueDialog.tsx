/*
 * Shows one clue as a picture that grows out of the place it was found in. `open` prepares the
 * page entry, which then serves as the model of `View`; the view takes the clue and its origin
 * from the entry's arguments, and the close button goes back on the page stack.
 */
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import { R as words } from "../../../../../base/R";
import { CachedNetworkImage } from "../../../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { animateSharedElement } from "../../../../../toolkit/sharedElement";
import { stack } from "../../../../../toolkit/stack";
import type { Clue } from "../jubenApi";
import { R } from "../R";
import css from "./ClueDialog.module.css";

export function open(entry: Entry<{ clue: Clue; from: string }>) {
  entry.ground = "none";
  return entry;
}

export const View = observer(function ClueDialog({ model: { args } }: { model: ReturnType<typeof open> }) {
  const { clue, from } = args;
  const paper = useRef<HTMLDivElement>(null);
  // Runs before the browser paints, so the picture does not flash at its final place first. `void`
  // drops the result, because React would take a returned value for a cleanup.
  useLayoutEffect(() => void (paper.current && animateSharedElement(paper.current, from, "in")), [from]);
  return (
    <div className={css.clue}>
      <div ref={paper} className={css.paper}>
        <CachedNetworkImage imageUrl={clue.cover} width="100%" alt={`${clue.name} ${clue.text}`} />
      </div>
      <button type="button" className={css.close} aria-label={words.string("base_close")} onClick={() => stack.back()}>
        <Picture src={R.imagePath("ic_script_close.svg")} width={20} />
      </button>
    </div>
  );
});
