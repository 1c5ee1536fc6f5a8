/*
 * Asks for a safe number and its code, and leads from there to a login. `open` builds the form and
 * the action for the page's life, and `View` draws them. Both go by `type`, so the button's text
 * agrees with what a tap does.
 */
import { observer } from "mobx-react-lite";
import { eventCenter } from "../../../base/events";
import { Button } from "../../../kit/controls/Button";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { SmsFields } from "../../../kit/login/SmsFields";
import { SmsForm } from "../../../kit/login/SmsForm";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { switchAccount } from "../switchAccount";
import css from "./phone.module.css";
import { logInBySafeNumber } from "./phoneApi";
import { R } from "./R";

type Input = Entry<{ type: "select" | "check"; uid: number }>;

/** Logs in by a safe number: to any account of its owner ("select"), or to the wanted one ("check"). */
export function open({ args: { type, uid }, life, close }: Input) {
  // In "select" mode this page stays below the account list, so the login event is what closes it
  // once an account is chosen there.
  eventCenter.addListener("event.login", () => close(), life);
  const form = new SmsForm({ use: "safe_bind", waiting: R.string("safe_asking") }, life);
  const next = new AsyncAction(async () => {
    const { mobile, code } = form.read();
    // `uid` plays no part here, because the user picks the account on the next page. `void` drops
    // the result of the push, so the action does not wait for that page.
    if (type === "select") return void stack.push("/safeMobileSelectUid", { mobile, code });
    await switchAccount(() => logInBySafeNumber(mobile, uid, { code }), R.string("safe_logging_in"), R.string("safe_switched"));
  });
  return { form, next, type };
}

export const View = observer(function SafeMobileInputScreen({ model: { form, next, type } }: { model: ReturnType<typeof open> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("safe_mobile_input_title")} />}>
      <SmsFields form={form} isAsked checks />
      <div className={css.next}>
        <Button size="large" onTap={next.run}>
          {R.string(type === "select" ? "bind_next" : "safe_log_in")}
        </Button>
      </div>
    </OverflowScaffold>
  );
});
