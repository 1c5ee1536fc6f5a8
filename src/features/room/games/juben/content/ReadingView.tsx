/*
 * Shows the text of a reading step under a heading that explains the step. Once the query has its
 * text, `Text` mounts, restores the stored scroll position and then records each new one in
 * `ReadingProgress`.
 */
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import { QueryView } from "../../../../../kit/loading/QueryView";
import { scrollerOf } from "../../../../../toolkit/scrollerOf";
import type { ReadingModel } from "../contents";
import type { JubenGame } from "../JubenGame";
import { R } from "../R";
import type { ReadingProgress } from "../ReadingProgress";
import { Paragraphs } from "./Paragraphs";
import css from "./ReadingView.module.css";
import { StepHead } from "./StepHead";

interface Props {
  game: JubenGame;
  /**
   * `read` covers two steps, `readStory` and `selfIntroduction`, so its heading also depends on
   * `game.step`. The model stays the same between the two, and with it the text and the position.
   */
  kind: "read" | "public" | "meeting";
  model: ReadingModel;
}

export const ReadingView = observer(function ReadingView({ game, kind, model }: Props) {
  return (
    <div className={css.page}>
      {kind === "read" ? (
        <StepHead
          picture={game.step === "readStory" ? "ic_read.svg" : "ic_selfIntro.svg"}
          title={R.string(game.step === "readStory" ? "juben_read_story" : "juben_self_intro")}
        >
          {R.string("juben_read_help")}
        </StepHead>
      ) : (
        <StepHead
          picture={kind === "public" ? "ic_public.svg" : "ic_meeting.svg"}
          title={R.string(kind === "public" ? "juben_public_story" : "juben_meeting")}
        >
          {R.string("juben_public_help")}
        </StepHead>
      )}
      <div className={css.paper}>
        <QueryView of={model.text}>{(text) => <Text text={text} leftOff={model.leftOff} />}</QueryView>
      </div>
    </div>
  );
});

/** A text that opens where its reader stopped. */
function Text({ text, leftOff }: { text: string; leftOff: ReadingProgress }) {
  const box = useRef<HTMLDivElement>(null);
  // A layout effect runs when the paragraphs are in the page but not yet painted, so the text does
  // not visibly jump from its top.
  useLayoutEffect(() => {
    const scroller = box.current && scrollerOf(box.current);
    if (!scroller) return;
    scroller.scrollTop = leftOff.top;
    let timer = 0;
    const note = () => {
      clearTimeout(timer);
      // Stores only after 200 ms without scrolling, since each write serialises the whole
      // progress. Events at 0, 100 and 150 ms lead to one write at 350 ms.
      timer = window.setTimeout(() => (leftOff.top = scroller.scrollTop), 200);
    };
    scroller.addEventListener("scroll", note, { passive: true });
    return () => {
      // All steps share one stored entry, so a late write from this text could replace the
      // progress of the next step.
      clearTimeout(timer);
      scroller.removeEventListener("scroll", note);
    };
  }, [leftOff]);
  return (
    <div ref={box}>
      <Paragraphs text={text} />
    </div>
  );
}
