/*
 * Draws a page with a number, its code and one button. It holds no state: the caller gives the
 * form and the action that the button runs.
 */
import { observer } from "mobx-react-lite";
import type { Attempt } from "../../../kit/Attempt";
import { BaseAppBar } from "../../../kit/BaseAppBar";
import { Button } from "../../../kit/Button";
import { OverflowScaffold } from "../../../kit/OverflowScaffold";
import { SmsFields } from "../../../kit/sms/SmsFields";
import type { SmsForm } from "../../../kit/sms/SmsForm";
import css from "./phone.module.css";
import { R } from "./R";

/**
 * The anchors demand exactly four digits: "0471" fits, "471" and "04712" do not. It is a function,
 * so the text is looked up at each call.
 */
export const codeRule = (): [RegExp, string] => [/^\d{4}$/, R.string("bind_wrong_code")];

interface Props {
  title: string;
  /** Before the number. */
  label: string;
  /**
   * Whether the number is given and cannot be edited. False if left out.
   */
  fixed?: boolean;
  form: SmsForm;
  next: Attempt<[]>;
}

/** Binds a number to the account. */
export const NumberPage = observer(function NumberPage({ title, label, fixed = false, form, next }: Props) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />}>
      <SmsFields form={form} fixed={fixed} labels={[label, R.string("bind_code")]} notes={[R.string("bind_region")]} />
      <div className={css.next}>
        <Button size="large" onTap={next.run}>
          {R.string("bind_next")}
        </Button>
      </div>
    </OverflowScaffold>
  );
});
