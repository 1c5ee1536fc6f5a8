/*
 * Draws the hold-to-talk button and translates pointer and key events into calls on the
 * `RecorderModel`. The model's state comes back as the hint, as `data-state` for the styles and as
 * the direction in which the keys toggle.
 */
import { observer } from "mobx-react-lite";
import { formatTimeClock } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { holdButtonRef, toggleByKeyProps } from "../../../toolkit/holdButtonRef";
import { R } from "../R";
import css from "./Recorder.module.css";
import type { RecorderModel } from "./RecorderModel";

/**
 * One hint for each state of the model.
 */
const hints = { rest: "press_to_talk", records: "upglide_to_cancel", out: "loosen_to_cancel" } as const;

export const Recorder = observer(function Recorder({ model }: { model: RecorderModel }) {
  return (
    <div className={css.recorder} data-state={model.state}>
      <NumText>{formatTimeClock(model.seconds)}</NumText>
      <div className={css.middle}>
        <Bars />
        <button
          ref={holdButtonRef}
          type="button"
          aria-label={R.string("press_to_talk")}
          onPointerDown={(event) => {
            // Without the capture, moves outside the button would go to other elements, and
            // sliding up could not mark the recording for discarding.
            event.currentTarget.setPointerCapture(event.pointerId);
            model.press();
          }}
          onPointerMove={({ buttons, clientY, currentTarget }) => {
            // This also runs when a mouse merely hovers over the button; `cancel` does nothing
            // without a recording.
            if (!buttons) return model.cancel(); // a browser dialog can swallow the `pointerup`
            // Only the top edge counts: with the top at 600, a pointer at 599 is out and one at
            // 600 is not, however far to the side.
            model.move(clientY < currentTarget.getBoundingClientRect().top);
          }}
          onPointerUp={model.release}
          onPointerCancel={model.cancel}
          {...toggleByKeyProps(model.state !== "rest", model.press, model.release)}
        >
          <Picture src={R.imagePath("chat_voice_record.svg")} width={40} />
        </button>
        <Bars />
      </div>
      <p aria-live="polite">{R.string(hints[model.state])}</p>
    </div>
  );
});

/**
 * One entry for each bar. Opacity rises from 0.2 to 0.7 along the eleven bars. The delays start
 * with 0, 400, 800 and 100 ms; as 37 and 11 share no factor, no two bars get the same one, which
 * holds only while there are eleven.
 */
const heights = [9, 14, 10, 23, 14, 29, 22, 33, 33, 36, 43];

/** The bars beside the button, which move during a recording. */
const Bars = () => (
  <span className={css.bars} aria-hidden="true">
    {heights.map((height, index) => (
      <i key={index} style={{ height, opacity: 0.2 + index * 0.05, animationDelay: `${(index * 37) % 11}00ms` }} />
    ))}
  </span>
);
