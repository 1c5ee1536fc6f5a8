import { useRef } from "react";
import { Picture } from "../../kit/pictures/Picture";
import { isComposing } from "../../toolkit/isComposing";
import { keepKeyboardProps } from "../../toolkit/keyboard";
import { R } from "./R";
import css from "./SearchBar.module.css";

interface Props {
  text: string;
  onTextChange(text: string): void;
  onEnter(): void;
  onCancel(): void;
}

export function SearchBar({ text, onTextChange, onEnter, onCancel }: Props) {
  const field = useRef<HTMLInputElement>(null);
  const clear = () => {
    onTextChange("");
    field.current?.focus(); // the next text can be typed at once
  };
  return (
    <div className={css.bar}>
      <Picture src={R.imagePath("search.svg")} width={20} />
      <input
        ref={field}
        value={text}
        // biome-ignore lint/a11y/noAutofocus: the user opens this page to type
        autoFocus
        autoCorrect="off"
        autoCapitalize="off"
        enterKeyHint="done"
        aria-label={R.string("search_hint_keyword")}
        placeholder={R.string("search_hint_keyword")}
        onChange={({ target }) => onTextChange(target.value)}
        onKeyDown={({ key, currentTarget, nativeEvent }) => {
          if (key !== "Enter" || isComposing(nativeEvent)) return;
          currentTarget.blur();
          onEnter();
        }}
      />
      {text ? (
        <button
          key="clear"
          type="button"
          className={css.clear}
          aria-label={R.string("search_clear")}
          {...keepKeyboardProps}
          onClick={clear}
        >
          <Picture src={R.imagePath("clear.svg")} width={20} />
        </button>
      ) : (
        <button type="button" className={css.cancel} onClick={onCancel}>
          {R.string("cancel")}
        </button>
      )}
    </div>
  );
}
