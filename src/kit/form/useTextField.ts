import { type ChangeEvent, type CompositionEvent, useState } from "react";
import { truncateText } from "../../../wire/truncateText";

type Field = HTMLInputElement | HTMLTextAreaElement;

/** What a field needs whose text may have `most` characters: the platform's `maxLength` takes an emoji for two or more. */
export function useTextField(value: string, onChange: (text: string) => void, most = Number.POSITIVE_INFINITY) {
  /** What a Chinese keyboard is still composing may be longer: to cut it would destroy it. */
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
