import { useState } from "react";
import { cut } from "../../../wire/cut";
import { NumText } from "../marks/NumText";
import css from "./TextArea.module.css";

interface Props {
  value: string;
  onChange(text: string): void;
  hint: string;
  /** So many characters at most, which it counts. */
  most?: number;
  /** A frame says that this text is what will be sent. */
  isChosen?: boolean;
}

/** A few lines of text. The keyboard's own key only puts the keyboard away. */
export function TextArea({ value, onChange, hint, most, isChosen }: Props) {
  /** What a Chinese keyboard is still composing may be longer: to cut it would destroy it. */
  const [draft, setDraft] = useState<string>();
  const change = (text: string, isComposing: boolean) => {
    setDraft(isComposing ? text : undefined);
    onChange(most ? cut(text, most) : text);
  };
  return (
    <label className={css.area} data-chosen={isChosen}>
      <textarea
        value={draft ?? value}
        placeholder={hint}
        aria-label={hint}
        enterKeyHint="done"
        onChange={({ target, nativeEvent }) => change(target.value, (nativeEvent as InputEvent).isComposing)}
        onCompositionEnd={({ currentTarget }) => change(currentTarget.value, false)}
        onKeyDown={({ key, nativeEvent, currentTarget }) => {
          if (key === "Enter" && !nativeEvent.isComposing) currentTarget.blur();
        }}
      />
      {most && (
        <small>
          <NumText>
            {[...value].length}/{most}
          </NumText>
        </small>
      )}
    </label>
  );
}
