import { type ComponentProps, useEffect, useRef } from "react";
import { Picture } from "../../kit/pictures/Picture";
import { R } from "./R";
import css from "./TextRow.module.css";

interface Props extends Omit<ComponentProps<"input">, "onChange"> {
  value: string;
  onChange(text: string): void;
  /** Becomes true: it is typed in now. */
  isAsked?: boolean | undefined;
}

/** A rounded line to type in, with a way to empty it. */
export function TextRow({ value, onChange, isAsked, ...input }: Props) {
  const line = useRef<HTMLInputElement>(null);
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
        value={value}
        onChange={({ target }) => onChange(target.value)}
        {...input}
      />
      {value && (
        <button
          type="button"
          className={css.clear}
          aria-label={R.string("login_clear")}
          onMouseDown={(event) => event.preventDefault()} // the field keeps its keyboard
          onClick={() => onChange("")}
        >
          <Picture src={R.imagePath("clear.svg")} width={16} />
        </button>
      )}
    </div>
  );
}
