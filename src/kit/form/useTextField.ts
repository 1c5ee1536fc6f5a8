import { type ChangeEvent, type CompositionEvent, useState } from "react";
import { truncateText } from "../../../wire/truncateText";

type Field = HTMLInputElement | HTMLTextAreaElement;

/** Props of a text field with at most `most` characters. `maxLength` would count an emoji as two or more. */
export function useTextField(value: string, onChange: (text: string) => void, most = Number.POSITIVE_INFINITY) {
  /** Unfinished input of a Chinese keyboard. May exceed `most`, because cutting it would break the composition. */
  const [draft, setDraft] = useState<string>();
  const change = (text: string, isComposing: boolean) => {
    setDraft(isComposing ? text : undefined);
    onChange(truncateText(text, most));
  };
  return {
    value: draft ?? value,
    onChange: ({ target, nativeEvent }: ChangeEvent<Field>) => change(target.value, (nativeEvent as InputEvent).isComposing),
    onCompositionEnd: ({ currentTarget }: CompositionEvent<Field>) => change(currentTarget.value, false),
  };
}
