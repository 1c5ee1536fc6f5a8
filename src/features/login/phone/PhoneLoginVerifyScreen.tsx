/*
 * Draws the page that takes the four digits of a code sent by text message, with a button that
 * sends another one. `open` makes the model from the stack entry and `View` draws from it. Typed
 * text goes back through `setText`, and a tap on the button runs `send`.
 */
import { observer } from "mobx-react-lite";
import { PinInput } from "../../../kit/controls/PinInput";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { StepButton } from "../StepButton";
import { StepPage } from "../StepPage";
import { PhoneLoginVerifyModel } from "./PhoneLoginVerifyModel";
import css from "./phone.module.css";

export const open = (entry: Entry<PhoneLoginVerifyModel["entry"]["args"], "loginSuccess">) => new PhoneLoginVerifyModel(entry);

export const View = observer(function PhoneLoginVerifyScreen({ model }: { model: PhoneLoginVerifyModel }) {
  const { code, tip, isWrong, isAsked, setText } = model;
  const heading = R.string("please_input_vertify_code");
  // With "12" typed, `code[2]` is undefined, so cell 2 stays blank and is marked as the next one.
  // With four digits no cell is marked.
  return (
    <StepPage heading={heading} note={tip} warns={isWrong} action={<Resend model={model} />}>
      <PinInput value={code} onChange={setText} label={heading} isAsked={isAsked && code.length < 4} autoComplete="one-time-code">
        <div className={css.cells} aria-hidden="true">
          {[0, 1, 2, 3].map((at) => (
            <span key={at} data-next={at === code.length}>
              {code[at]}
            </span>
          ))}
        </div>
      </PinInput>
    </StepPage>
  );
});

/**
 * An observer of its own, so that each tick of the countdown redraws this button and not the
 * digits.
 */
const Resend = observer(function Resend({
  model: {
    sms: { countdown },
    send,
  },
}: {
  model: PhoneLoginVerifyModel;
}) {
  return (
    <StepButton disabled={send.busy || countdown.left > 0} onTap={send.run}>
      {R.string("login_resend")}
      {countdown.left > 0 && `（${countdown.left}s）`}
    </StepButton>
  );
});
