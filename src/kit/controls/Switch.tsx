import { observer } from "mobx-react-lite";
import { useAsyncAction } from "../loading/useAsyncAction";
import css from "./Switch.module.css";

interface Props {
  label: string;
  /** Id of a text that explains the switch. */
  noteId?: string | undefined;
  value: boolean;
  /** Called with the wanted value, and may return a promise. Without it the switch cannot be tapped. */
  onChanged?: ((value: boolean) => unknown) | undefined;
}

/** Shows `value` only: if a change is refused, the switch stays as it was. */
export const Switch = observer(function Switch({ label, noteId, value, onChanged }: Props) {
  const { busy, run } = useAsyncAction();
  return (
    <button
      type="button"
      role="switch"
      aria-label={label}
      aria-describedby={noteId}
      aria-checked={value}
      aria-busy={busy}
      className={css.switch}
      disabled={!onChanged}
      onClick={() => run(() => onChanged?.(!value))}
    />
  );
});
