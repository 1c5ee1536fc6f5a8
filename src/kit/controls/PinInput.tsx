import { type ReactNode, type SyntheticEvent, useEffect, useRef } from "react";
import css from "./PinInput.module.css";

interface Props {
  value: string;
  onChange(text: string): void;
  label: string;
  /** A change to true opens the keyboard, one to false closes it. */
  isAsked: boolean;
  /** With `one-time-code` the phone offers the code of a text message. */
  autoComplete?: string;
  /** Draws the value, with a cell for each digit. */
  children: ReactNode;
}

/** Digits in cells, under an invisible text field that supports all that a phone's keyboard can do. */
export function PinInput({ value, onChange, label, isAsked, autoComplete = "off", children }: Props) {
  const input = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (isAsked) input.current?.focus();
    else input.current?.blur();
  }, [isAsked]);
  const keepAtEnd = ({ currentTarget }: SyntheticEvent<HTMLInputElement>) => {
    const { selectionStart, selectionEnd, value } = currentTarget;
    if (selectionStart === selectionEnd && selectionEnd !== value.length)
      currentTarget.setSelectionRange(value.length, value.length);
  };
  return (
    <div className={css.field}>
      <input
        ref={input}
        className={css.input}
        inputMode="numeric"
        autoComplete={autoComplete}
        enterKeyHint="done"
        aria-label={label}
        value={value}
        onChange={({ target }) => onChange(target.value)}
        onSelect={keepAtEnd}
      />
      {children}
    </div>
  );
}
