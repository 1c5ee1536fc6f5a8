/*
 * Shows both steps of a number change on the same page and lets the model's phase choose the
 * label.
 */
import { observer } from "mobx-react-lite";
import type { PhoneBindingType } from "../../../kit/login/phoneBindingApi";
import type { Entry } from "../../../toolkit/PageStack";
import { BindChangeModel } from "./BindChangeModel";
import { PhoneNumberPage } from "./PhoneNumberPage";
import { R } from "./R";

export const open = (entry: Entry<{ mobile: string; type: PhoneBindingType }>) => new BindChangeModel(entry);

export const View = observer(function BindChangeScreen({ model }: { model: BindChangeModel }) {
  // `phase` must be read inside the observer, or the page would not follow to the second step.
  const { phase, form, next, entry } = model;
  // The present number cannot be edited; the new one can.
  const isOld = phase === "verify";
  return (
    <PhoneNumberPage
      title={R.string(`${entry.args.type}_change_title`)}
      label={R.string(isOld ? "bind_old_phone" : "bind_new_phone")}
      fixed={isOld}
      form={form}
      next={next}
    />
  );
});
