import { Button } from "../../../../../kit/controls/Button";
import { R } from "../R";

interface Props {
  sure(): unknown;
  busy?: boolean;
  /** Adds a button that declines, for dialogs that offer a choice. */
  giveUp?: (() => unknown) | undefined;
}

/** The buttons below nearly all dialogs. */
export const DialogButtons = ({ sure, busy = false, giveUp }: Props) => (
  <>
    {giveUp && (
      <Button size="large" kind="plain" disabled={busy} onTap={giveUp}>
        {R.string("give_up")}
      </Button>
    )}
    <Button size="large" busy={busy} onTap={sure}>
      {R.string("sure")}
    </Button>
  </>
);
