/*
 * Draws a number field, a code field and one button below them. It holds no state of its own: the
 * fields work on the caller's `form`, and a tap on the button runs the caller's `next`, so the
 * same page can serve different steps of binding.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import type { AsyncAction } from "../../../kit/loading/AsyncAction";
import { SmsFields } from "../../../kit/login/SmsFields";
import type { SmsForm } from "../../../kit/login/SmsForm";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import css from "./phone.module.css";
import { R } from "./R";

/**
 * The anchors allow four digits and nothing else: "1234" passes, "123" and "12345" do not. The
 * second item is the text that goes with a mismatch.
 */
export const smsCodeRule = (): [RegExp, string] => [/^\d{4}$/, R.string("bind_wrong_code")];

interface Props {
  title: string;
  /** Stands before the number. */
  label: string;
  fixed?: boolean;
  form: SmsForm;
  next: AsyncAction<[]>;
}

/** The form that binds a number to the account. */
export const PhoneNumberPage = observer(function PhoneNumberPage({ title, label, fixed = false, form, next }: Props) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />}>
      <SmsFields form={form} fixed={fixed} isAsked labels={[label, R.string("bind_code")]} notes={[R.string("bind_region")]} />
      <div className={css.next}>
        <Button size="large" onTap={next.run}>
          {R.string("bind_next")}
        </Button>
      </div>
    </OverflowScaffold>
  );
});
