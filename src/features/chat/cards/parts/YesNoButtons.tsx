import type { MouseEvent } from "react";
import css from "./parts.module.css";

interface Props {
  no: string;
  yes: string;
  /** Whether an answer is being sent. */
  busy: boolean;
  onAnswer(accepts: boolean): unknown;
}

/** A slow tap on an answer must not open the message's menu. */
const onContextMenu = (event: MouseEvent) => event.stopPropagation();

/** The two answers to a card. The refusal is always on the left. */
export const YesNoButtons = ({ no, yes, busy, onAnswer }: Props) => (
  <div className={css.answers}>
    <button type="button" disabled={busy} onClick={() => onAnswer(false)} onContextMenu={onContextMenu}>
      {no}
    </button>
    <button type="button" disabled={busy} data-yes onClick={() => onAnswer(true)} onContextMenu={onContextMenu}>
      {yes}
    </button>
  </div>
);
