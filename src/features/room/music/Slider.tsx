import type { CSSProperties } from "react";
import css from "./Slider.module.css";

interface Props {
  label: string;
  /** Read by screen readers in place of the number. */
  valueText?: string;
  value: number;
  max: number;
  step?: number | "any";
  onDrag(value: number): void;
  /** Called when the finger lets go. */
  onRelease?(value: number): void;
}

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
    // React's `onChange` comes with each move, and sometimes again when the knob is released
    ref={(input) => {
      if (input) input.onchange = () => onRelease?.(Number(input.value));
    }}
    onChange={({ target, nativeEvent }) => nativeEvent.type === "input" && onDrag(Number(target.value))}
  />
);
