/*
 * Binds a phone number through a form with a code and stores the account that comes back. `open`
 * makes the form and the action, and the view hands both to the shared number page.
 */
import { observer } from "mobx-react-lite";
import { reportStatistics } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { SmsForm } from "../../../kit/login/SmsForm";
import type { Entry } from "../../../toolkit/PageStack";
import { PhoneNumberPage, smsCodeRule } from "./PhoneNumberPage";
import { bindNumber } from "./phoneApi";
import { R } from "./R";

/** Binds the first phone number of an account. */
export function open({ life, close }: Entry) {
  // Counts the opening of the page, not a successful binding.
  reportStatistics("reg.phone.bind");
  const form = new SmsForm({ use: "bind", code: smsCodeRule() }, life);
  const next = new AsyncAction(async () => {
    // A rejected request ends the action here, so the session stays unchanged and the page stays
    // open.
    const account = await form.submit((answer) =>
      new DialogLoadingController().showWhile(R.string("bind_waiting"), () => bindNumber(answer)),
    );
    // Stored before the page closes, so the page beneath finds the new values.
    await Session.setValues(account);
    Toast.show(R.string("bind_done"));
    close();
  });
  return { form, next };
}

/**
 * The spread works because `open` returns its parts under the names of the page's props, `form`
 * and `next`.
 */
export const View = observer(function BindScreen({ model }: { model: ReturnType<typeof open> }) {
  return <PhoneNumberPage {...model} title={R.string("bind_title")} label={R.string("bind_phone")} />;
});
