import { observer } from "mobx-react-lite";
import { useAsyncAction } from "../loading/useAsyncAction";
import css from "./Switch.module.css";

interface Props {
  label: string;
  value: boolean;
  /** Gets the value that is wished for, and may take its time. Without it the switch only shows. */
  onChanged?: ((value: boolean) => unknown) | undefined;
}

/** Shows what its owner says: a refused change leaves it where it was. */
export const Switch = observer(function Switch({ label, value, onChanged }: Props) {
  const { busy, run } = useAsyncAction();
  return (
    <button
      type="button"
      role="switch"
      aria-label={label}
      aria-checked={value}
      aria-busy={busy}
      className={css.switch}
      disabled={!onChanged}
      onClick={() => run(() => onChanged?.(!value))}
    />
  );
});
