/*
 * Sends a code to the account's phone and, once the user has entered it, applies for the closing.
 * `open` creates the form and the `next` action, and the view binds them to the fields and the
 * button. The action reads the form, sends the request under a loading dialog, and then closes the
 * page.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { SmsFields } from "../../../kit/login/SmsFields";
import { SmsForm } from "../../../kit/login/SmsForm";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import css from "./ApplyCancellation.module.css";
import { requestAccountClosing } from "./closingApi";
import { R } from "./R";

/** Applies to close the account, which needs a code that was sent to its phone. */
export function open({ args: { phone }, life, close }: Entry<{ phone: string }, boolean>) {
  const form = new SmsForm({ use: "login", to: phone }, life);
  const next = new AsyncAction(async () => {
    const answer = form.read();
    // If this request throws, the lines below don't run, so the page stays open and the user can
    // try again.
    await new DialogLoadingController().showWhile(R.string("cancel_waiting"), () => requestAccountClosing(answer, life));
    Toast.show(R.string("cancel_applied"));
    // Hands `true` to whoever opened the page as the sign that the application went through.
    close(true);
  });
  return { form, next };
}

export const View = observer(function VerifyPhoneNumScreen({ model: { form, next } }: { model: ReturnType<typeof open> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar />}>
      <SmsFields
        form={form}
        notes={["", R.string("cancel_code_note")]}
        sendLabel={R.string("cancel_get_code")}
        againLabel={R.string("cancel_resend")}
      />
      <div className={css.next}>
        <Button size="large" disabled={form.code.length !== 4} onTap={next.run}>
          {R.string("cancel_next")}
        </Button>
      </div>
    </OverflowScaffold>
  );
});
