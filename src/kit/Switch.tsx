import { useState } from "react";
import css from "./Switch.module.css";

interface Props {
  label: string;
  value: boolean;
  /** Gets the value that is wished for, and may take its time. Without it the switch only shows. */
  onChanged?: ((value: boolean) => unknown) | undefined;
}

/** Shows what its owner says: a refused change leaves it where it was. */
export function Switch({ label, value, onChanged }: Props) {
  const [busy, setBusy] = useState(false);
  const turn = async () => {
    setBusy(true);
    try {
      await onChanged?.(!value);
    } finally {
      setBusy(false);
    }
  };
  return (
    <button
      type="button"
      role="switch"
      aria-label={label}
      aria-checked={value}
      aria-busy={busy}
      className={css.switch}
      disabled={!onChanged}
      onClick={turn}
    />
  );
}
