/*
 * Offers to bind a safe phone number in a dialog and confirms success in a second one. `open`
 * makes the form and the action, and the view connects them to the fields and buttons. The action
 * reads the form, sends the request, stores the returned account in the session and then swaps the
 * dialogs. If the request fails, none of the later steps run and the first dialog stays open.
 */
import { observer } from "mobx-react-lite";
import { reportStatistics } from "../../../base/reports/reports";
import { XhrError } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import { Button } from "../../../kit/controls/Button";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { displayDialog } from "../../../kit/dialogs/overlay";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { SmsFields } from "../../../kit/login/SmsFields";
import { SmsForm } from "../../../kit/login/SmsForm";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import css from "./phone.module.css";
import { bindSafeNumber } from "./phoneApi";
import { R } from "./R";

/** Adds the failed step to the error, because the service's text does not name it. */
async function tellingStep<Value>(work: () => Promise<Value>): Promise<Value> {
  try {
    return await work();
  } catch (error) {
    // Other errors pass unchanged, because they do not come from a request.
    if (!(error instanceof XhrError)) throw error;
    // Code "Api" gives step 2, any other code step 1. The result is a plain `Error`, so code
    // further out can no longer read the code of the request.
    throw new Error(R.string("safe_answer", error.code === "Api" ? 2 : 1) + error.message);
  }
}

export function open({ life, close }: Entry) {
  // The refusal uses the same text as the failed steps, with 0 as its number.
  const [waiting, refusal] = [R.string("safe_asking"), R.string("safe_answer", 0)];
  const form = new SmsForm({ use: "safe_bind", again: "always", waiting, refusal }, life);
  const bind = new AsyncAction(async () => {
    // Read before the waiting dialog opens, so the request sends what was entered at the tap.
    const answer = form.read();
    const account = await tellingStep(() =>
      new DialogLoadingController().showWhile(R.string("safe_bind_waiting"), () => bindSafeNumber(answer, form.sms.token)),
    );
    reportStatistics("verfiycode.succ");
    // Awaited before closing, so the success dialog appears after the session has the new values.
    await Session.setValues(account);
    reportStatistics("login.succ");
    // Closes this dialog first, so that the next one does not lie on top of it.
    close();
    showBound();
  });
  return { form, bind };
}

export const View = observer(function BindSafeMobileDialog({ model: { form, bind } }: { model: ReturnType<typeof open> }) {
  return (
    <div className={css.dialog}>
      <Close />
      <h2>{R.string("safe_bind_title")}</h2>
      <p>{R.string("safe_bind_why")}</p>
      <SmsFields form={form} sendLabel={R.string("safe_bind_send")} checks />
      <div className={css.buttons}>
        <Button kind="plain" onTap={() => stack.back()}>
          {R.string("safe_bind_later")}
        </Button>
        <Button onTap={bind.run}>{R.string("safe_bind_now")}</Button>
      </div>
    </div>
  );
});

/**
 * The caller does not wait for this dialog, so the action is finished while it is still open.
 */
const showBound = () =>
  displayDialog({
    builder: () => (
      <div className={css.dialog}>
        <Close />
        <Picture src={R.imagePath("btn_bind_success.png")} width={72} />
        <h2>{R.string("bind_done")}</h2>
        <p>{R.string("safe_bind_where")}</p>
      </div>
    ),
  });

/**
 * Goes back on the stack instead of closing a given dialog, so both dialogs can use it without a
 * handler.
 */
const Close = () => (
  <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={() => stack.back()}>
    <Picture src={R.imagePath("close.svg")} color="text-3" />
  </button>
);
