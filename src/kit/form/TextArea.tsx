import { countCharacters } from "../../../wire/truncateText";
import { NumText } from "../marks/NumText";
import css from "./TextArea.module.css";
import { useTextField } from "./useTextField";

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
  const text = useTextField(value, onChange, most);
  return (
    <label className={css.area} data-chosen={isChosen}>
      <textarea
        {...text}
        placeholder={hint}
        aria-label={hint}
        enterKeyHint="done"
        onKeyDown={({ key, nativeEvent, currentTarget }) => {
          if (key === "Enter" && !nativeEvent.isComposing) currentTarget.blur();
        }}
      />
      {most && (
        <small>
          <NumText>
            {countCharacters(value)}/{most}
          </NumText>
        </small>
      )}
    </label>
  );
}
