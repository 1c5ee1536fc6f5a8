import css from "./Switch.module.css";

interface Props {
  label: string;
  value: boolean;
  /** Gets the value that is wished for. Without it the switch only shows. */
  onChanged?: ((value: boolean) => unknown) | undefined;
}

/** Shows what its owner says: a refused change leaves it where it was. */
export const Switch = ({ label, value, onChanged }: Props) => (
  <button
    type="button"
    role="switch"
    aria-label={label}
    aria-checked={value}
    className={css.switch}
    disabled={!onChanged}
    onClick={() => onChanged?.(!value)}
  />
);
