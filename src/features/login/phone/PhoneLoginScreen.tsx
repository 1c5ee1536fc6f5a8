/*
 * Shows the page for the phone number, with its state in PhoneLoginModel. The button lies outside
 * the form, so both get model.next: one for a tap, the other for submitting from the keyboard.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import type { Entry } from "../../../toolkit/PageStack";
import { ClearableInput } from "../ClearableInput";
import { R } from "../R";
import { StepButton } from "../StepButton";
import { StepPage } from "../StepPage";
import { PhoneLoginModel } from "./PhoneLoginModel";

export const open = (entry: Entry<PhoneLoginModel["entry"]["args"]>) => new PhoneLoginModel(entry);

export const View = observer(function PhoneLoginScreen({ model }: { model: PhoneLoginModel }) {
  const form = useRef<HTMLFormElement>(null);
  // Focuses the input once, when the page appears. It is looked up through the form because
  // ClearableInput uses the input's ref itself.
  useEffect(() => form.current?.querySelector("input")?.focus(), []);
  return (
    <StepPage
      title={model.entry.args.title}
      heading={R.string("please_input_phone_num")}
      note={model.entry.args.note}
      action={<StepButton onTap={model.next}>{R.string("next_step")}</StepButton>}
    >
      <form ref={form} action={model.next}>
        <ClearableInput
          type="tel"
          autoComplete="tel-national"
          placeholder={R.string("input_phone_num")}
          value={model.mobile}
          onChange={model.setText}
        />
      </form>
    </StepPage>
  );
});
