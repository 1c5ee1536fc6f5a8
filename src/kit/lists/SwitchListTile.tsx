import { useId } from "react";
import { Switch } from "../controls/Switch";
import css from "./ListTile.module.css";

interface Props {
  title: string;
  /** A description in small text. */
  subTitle?: string | undefined;
  value: boolean;
  onChanged?: (value: boolean) => unknown;
}

/** A row with a switch. A tap anywhere on the row turns it. */
export function SwitchListTile({ title, subTitle, value, onChanged }: Props) {
  const noteId = useId();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: keys and screen readers use the switch
    <div
      className={css.tile}
      data-press={onChanged && true}
      onClick={({ target, currentTarget }) =>
        (target as Element).closest("button") || currentTarget.querySelector("button")?.click()
      }
    >
      <span className={css.title} aria-hidden="true">
        {title}
        {subTitle && <small id={noteId}>{subTitle}</small>}
      </span>
      <span className={css.value} />
      <Switch label={title} noteId={subTitle && noteId} value={value} onChanged={onChanged} />
    </div>
  );
}
