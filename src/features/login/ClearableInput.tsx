/*
 * Renders a controlled text input whose value and changes go through useTextField, limited by
 * `most`. The clear button exists only while the value is non-empty, and it reports "" straight to
 * onChange. The caller's other props are spread after the hook's, so they win where both set the
 * same one.
 */
import { type ComponentProps, useEffect, useRef } from "react";
import { useTextField } from "../../kit/form/useTextField";
import { Picture } from "../../kit/pictures/Picture";
import { keepKeyboardProps } from "../../toolkit/keyboard";
import css from "./ClearableInput.module.css";
import { R } from "./R";

interface Props extends Omit<ComponentProps<"input">, "onChange"> {
  value: string;
  onChange(text: string): void;
  /** The maximum number of characters. */
  most?: number;
  /** Focuses the field when this becomes true. */
  isAsked?: boolean | undefined;
}

/** A rounded text field with a button to clear it. */
export function ClearableInput({ value, onChange, most, isAsked, ...input }: Props) {
  const text = useTextField(value, onChange, most);
  const line = useRef<HTMLInputElement>(null);
  // Runs on mount and whenever isAsked changes, so a second focus needs a change to false and back
  // to true.
  useEffect(() => {
    if (isAsked) line.current?.focus();
  }, [isAsked]);
  return (
    <div className={css.row}>
      <input
        ref={line}
        className={css.input}
        aria-label={input.placeholder}
        autoCapitalize="off"
        enterKeyHint="done"
        {...text}
        {...input}
      />
      {value && (
        <button
          type="button"
          className={css.clear}
          aria-label={R.string("login_clear")}
          {...keepKeyboardProps}
          onClick={() => onChange("")}
        >
          <Picture src={R.imagePath("clear.svg")} width={16} />
        </button>
      )}
    </div>
  );
}
