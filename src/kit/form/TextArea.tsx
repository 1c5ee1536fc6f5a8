import { countCharacters } from "../../../wire/truncateText";
import { isComposing } from "../../toolkit/isComposing";
import { NumText } from "../marks/NumText";
import css from "./TextArea.module.css";
import { useTextField } from "./useTextField";

interface Props {
  value: string;
  onChange(text: string): void;
  hint: string;
  /** Maximum number of characters. With it a counter is shown. */
  most?: number;
  /** Draws a frame that marks this text as the one that will be sent. */
  isChosen?: boolean;
}

/** A text field of several rows. The keyboard's Enter key only closes the keyboard. */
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
          if (key === "Enter" && !isComposing(nativeEvent)) currentTarget.blur();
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
