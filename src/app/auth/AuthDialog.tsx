/*
 * Shows a dialog that asks for a phone number or for proof of identity. The type in the arguments
 * decides which content open builds, and the view draws either one without knowing which it is.
 * The phone content relies on PhoneBinding, which may replace the dialog by itself when the
 * operator is of no help.
 */
import { observer } from "mobx-react-lite";
import { houseAccounts } from "../../../wire/houseAccounts";
import { getManager } from "../../base/managers";
import { Button } from "../../kit/controls/Button";
import { Picture } from "../../kit/pictures/Picture";
import type { Entry } from "../../toolkit/PageStack";
import css from "./AuthDialog.module.css";
import { PhoneBinding } from "./PhoneBinding";
import { R } from "./R";

/** The content of the dialog: its main button, and a link for a user who cannot use that. */
interface Way {
  text: string;
  button: string;
  link: string;
  onTap(): unknown;
  onLink(): unknown;
  close(): void;
}

/**
 * Type 1 asks for a phone number, type 2 for proof of identity. The result is unknown because it
 * may come from a page that took the dialog's place.
 */
type AuthDialog = Entry<{ type: 1 | 2 }, unknown>;

/** Asks the user to bind a phone number. If another page replaces the dialog, the dialog returns that page's result. */
function bindPhone(dialog: AuthDialog): Way {
  // As an argument, push runs before close: the next page is already opening when this dialog
  // ends.
  const toIdentity = () => dialog.close(dialog.stack.push("/auth", { type: 2 }));
  const text = R.string("chat_need_bind_phone_first");
  const toNumber = () =>
    dialog.close(getManager("login").openPhoneLogin({ type: "bind", title: R.string("bind_by_number"), note: text }));
  // Preparation begins here and not at the tap, so either way out can be taken before the user has
  // touched anything.
  const binding = new PhoneBinding(dialog.life, { toIdentity, toNumber });
  return {
    text,
    button: R.string("common_one_key_bind"),
    link: R.string("encounter_a_problem"),
    onTap: binding.bind,
    onLink: toIdentity,
    close: dialog.close,
  };
}

/**
 * Neither of these two actions closes the dialog; they open the identity check or the chat with
 * the adviser while it stays.
 */
const proveIdentity = (dialog: AuthDialog): Way => ({
  text: R.string("account_has_risk"),
  button: R.string("identity_authentication"),
  link: R.string("common_contact_service"),
  onTap: () => getManager("settings").openIdAuth(),
  onLink: () =>
    getManager("chat").openUserChatScreen({
      type: "private",
      targetId: houseAccounts.adviser,
      title: R.string("advisory_service"),
    }),
  close: dialog.close,
});

export function open(dialog: AuthDialog): Way {
  // With dismissing and leaving refused, the dialog ends through close: by its own button, or by a
  // binding that moves on to another page.
  dialog.dismissible = false;
  dialog.mayLeave = () => false;
  return dialog.args.type === 1 ? bindPhone(dialog) : proveIdentity(dialog);
}

/**
 * The close button calls close without an argument, so that the click event does not become the
 * dialog's result.
 */
export const View = observer(function AuthDialog({ model: way }: { model: Way }) {
  return (
    <div className={css.dialog}>
      <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={() => way.close()}>
        <Picture src={R.imagePath("close.svg")} color="text-3" />
      </button>
      <Picture src={R.imagePath("account/phone_verify.png")} width={122} />
      <p>{way.text}</p>
      <Button onTap={way.onTap}>{way.button}</Button>
      <Button kind="text" size="small" onTap={way.onLink}>
        {way.link}
      </Button>
    </div>
  );
});
