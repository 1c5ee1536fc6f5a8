/*
 * Keeps a text field to digits and sends them as a union id. What is typed goes through `type`
 * into an observable box, the field shows the box again, and the button in the app bar runs
 * `join`. That normalizes the digits, sends them and shows the service's answer as a toast.
 */
import { action, observable } from "mobx";
import { observer } from "mobx-react-lite";
import { Resources } from "../../../base/R";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import css from "./UnionSetScreen.module.css";
import { joinUnion, toUnionId } from "./unionApi";

const R = new Resources({ strings: { union_title: "设置公会ID", union_submit: "提交", union_hint: "请输入公会ID" } });

/** Lets the user join a union by its id. */
export function open() {
  const digits = observable.box("");
  // Filters pasted text too: "a12 b3" becomes "123". Twenty digits are one more than the largest
  // id has, so a field can still hold a number that `toUnionId` turns into "0".
  const type = action((text: string) => digits.set(text.replace(/\D/g, "").slice(0, 20)));
  const join = new AsyncAction(async () => Toast.show(await joinUnion(toUnionId(digits.get()))));
  return { digits, type, join };
}

export const View = observer(function UnionSetScreen({ model }: { model: ReturnType<typeof open> }) {
  const { digits, type, join } = model;
  const bar = <BaseAppBar title={R.string("union_title")} actionTitle={R.string("union_submit")} onPressed={join.run} />;
  return (
    <OverflowScaffold appBar={bar}>
      <input
        className={css.field}
        inputMode="numeric"
        aria-label={R.string("union_hint")}
        placeholder={R.string("union_hint")}
        value={digits.get()}
        onChange={({ target }) => type(target.value)}
      />
    </OverflowScaffold>
  );
});
