import { observer } from "mobx-react-lite";
import { R } from "../../base/R";
import { noteBack } from "../../toolkit/pressable";
import { Button } from "../controls/Button";
import { useAsyncAction } from "../loading/useAsyncAction";
import css from "./ConfirmDialog.module.css";
import { displayDialog } from "./overlay";

interface Question {
  title?: string;
  text?: string;
  positive?: string;
  /** Label of the button that refuses. False: a notice, which has only one button. */
  negative?: string | false;
  /** False: a tap beside the dialog does not close it. */
  isBarrierDismissible?: boolean;
  /** Runs after "yes". The dialog stays open until it is done, and after a failure for another try. */
  work?(): Promise<unknown>;
  /** Closes the dialog when aborted. */
  life?: AbortSignal;
}

/** Resolves to true or false by the tapped button, and to undefined if the dialog was dismissed. */
export const ConfirmDialog = {
  show({ isBarrierDismissible, life, ...question }: Question) {
    const dismissible = isBarrierDismissible ?? !question.work;
    return displayDialog<boolean>({
      isBarrierDismissible: dismissible,
      life,
      builder: (close) => <Asked {...question} close={close} />,
    });
  },
};

/** Whether lines may break between phrases only. A phrase longer than a line has to break inside. */
const hasShortPhrases = (text: string) => text.split(/[，。！？、；：,!?\n]/).every(({ length }) => length < 16);

const Asked = observer(function Asked({
  title,
  text,
  positive,
  negative,
  work,
  close,
}: Question & { close(yes: boolean): void }) {
  const attempt = useAsyncAction();
  const agree = async () => {
    await work?.();
    close(true);
  };
  const refuse = () => {
    noteBack();
    close(false);
  };
  return (
    <div className={css.dialog}>
      {title && <h2 className={css.title}>{title}</h2>}
      {text && <p className={`${css.text} ${hasShortPhrases(text) ? css.whole : ""}`}>{text}</p>}
      <div className={css.buttons}>
        {negative !== false && (
          <Button kind="plain" disabled={attempt.busy} onTap={refuse}>
            {negative ?? R.string("cancel")}
          </Button>
        )}
        <Button busy={attempt.busy} onTap={() => attempt.run(agree)}>
          {positive ?? R.string("confirm")}
        </Button>
      </div>
    </div>
  );
});
