import css from "./parts.module.css";

interface Props {
  no: string;
  yes: string;
  /** An answer is on its way. */
  busy: boolean;
  onAnswer(accepts: boolean): unknown;
}

/** The two ways to answer a card. The refusal always stands left. */
export const YesNoButtons = ({ no, yes, busy, onAnswer }: Props) => (
  <div className={css.answers}>
    <button type="button" disabled={busy} onClick={() => onAnswer(false)}>
      {no}
    </button>
    <button type="button" disabled={busy} data-yes onClick={() => onAnswer(true)}>
      {yes}
    </button>
  </div>
);
