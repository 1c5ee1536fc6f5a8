/*
 * Shows the dialog that records a voice clip while its button is held. Opening it builds the model
 * around the entry's `close`, so a finished clip closes the dialog and becomes its result. Pointer
 * and key events only call the model, and the view redraws from the model's status and seconds.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { formatTimeClock } from "../../base/words/times";
import { VoiceRecording } from "../../device/VoiceRecording";
import { holdButtonRef, toggleByKeyProps } from "../../toolkit/holdButtonRef";
import type { Entry } from "../../toolkit/PageStack";
import css from "./AudioRecord.module.css";
import { AudioRecordModel, type VoiceClip } from "./AudioRecordModel";
import { R } from "./R";

export function open(entry: Entry<object, VoiceClip>) {
  const model = new AudioRecordModel(VoiceRecording.start, entry.close, entry.life);
  // Can be passed on without its object, because the model binds its methods.
  entry.mayLeave = model.mayLeave;
  return model;
}

/**
 * Positions in `audio_record_text_array`. No status uses position 3, so "failed" has to be 4.
 */
const texts = { idle: 0, recording: 1, processing: 2, failed: 4 };

export const View = observer(function AudioRecord({ model }: { model: AudioRecordModel }) {
  const text = R.array("audio_record_text_array")[texts[model.status]];
  return (
    <section className={css.record} data-status={model.status}>
      <time className={css.time}>{formatTimeClock(model.seconds)}</time>
      <p className={css.hint}>{R.string("longest_60_sec")}</p>
      <button
        ref={holdButtonRef}
        type="button"
        className={css.button}
        onPointerDown={(event) => {
          // Keeps the pointer's events on this button, so that a finger lifted outside it still
          // ends the recording.
          event.currentTarget.setPointerCapture(event.pointerId);
          model.press();
        }}
        onPointerUp={model.release}
        onPointerCancel={model.cancel}
        {...toggleByKeyProps(model.status === "recording", model.press, model.release)}
      >
        <Level model={model} />
        <span className={css.disc} />
        <span className={css.text}>{text}</span>
      </button>
    </section>
  );
});

/** A ring that grows with the voice, to show that the microphone works. */
const Level = observer(function Level({ model: { take } }: { model: AudioRecordModel }) {
  const ring = useRef<HTMLSpanElement>(null);
  useEffect(() => {
    if (!take) return;
    let shown = 0;
    let frame = 0;
    const draw = () => {
      // Rises at once with a louder level but sinks by a tenth per frame: after 1, silence gives
      // 0.9, then 0.81.
      shown = Math.max(take.level, shown * 0.9);
      if (ring.current) ring.current.style.scale = `${1 + shown * 0.5}`;
      frame = requestAnimationFrame(draw);
    };
    draw();
    return () => cancelAnimationFrame(frame);
  }, [take]);
  return <span ref={ring} className={css.level} hidden={!take} />;
});
