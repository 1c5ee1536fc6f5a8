import type { CSSProperties } from "react";
import css from "./Slider.module.css";

interface Props {
  label: string;
  /** What readers say in place of the bare number. */
  valueText?: string;
  value: number;
  max: number;
  step?: number | "any";
  onDrag(value: number): void;
  /** The finger lets go. */
  onRelease?(value: number): void;
}

/** A line with a knob to drag. */
export const Slider = ({ label, valueText, value, max, step = "any", onDrag, onRelease }: Props) => (
  <input
    type="range"
    className={css.slider}
    style={{ "--part": value / max } as CSSProperties}
    aria-label={label}
    aria-valuetext={valueText}
    min={0}
    max={max}
    step={step}
    value={value}
    // React's `onChange` comes with each move, and sometimes once more with the browser's own, when the knob is let go
    ref={(input) => {
      if (input) input.onchange = () => onRelease?.(Number(input.value));
    }}
    onChange={({ target, nativeEvent }) => nativeEvent.type === "input" && onDrag(Number(target.value))}
  />
);
