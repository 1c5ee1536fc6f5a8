import { R } from "../../base/R";
import { Button } from "../controls/Button";
import css from "./ConfirmDialog.module.css";
import { displayDialog } from "./overlay";

interface Question {
  title?: string;
  text?: string;
  positive?: string;
  /** False leaves only one button: there is nothing to decide. */
  negative?: string | false;
  /** False: a tap beside it does not close it. */
  isBarrierDismissible?: boolean;
}

/** Gives true or false by the button that was tapped, and nothing when it was dismissed. */
export const ConfirmDialog = {
  show({ title, text, positive = R.string("confirm"), negative = R.string("cancel"), isBarrierDismissible }: Question) {
    return displayDialog<boolean>({
      ...(isBarrierDismissible !== undefined && { isBarrierDismissible }),
      builder: (close) => (
        <div className={css.dialog}>
          {title && <h2 className={css.title}>{title}</h2>}
          {text && <p className={css.text}>{text}</p>}
          <div className={css.buttons}>
            {negative !== false && (
              <Button kind="plain" onTap={() => close(false)}>
                {negative}
              </Button>
            )}
            <Button onTap={() => close(true)}>{positive}</Button>
          </div>
        </div>
      ),
    });
  },
};
