import { observer } from "mobx-react-lite";
import { type ComponentProps, type ReactNode, useEffect, useRef } from "react";
import { Button } from "../controls/Button";
import { R } from "./R";
import css from "./SmsFields.module.css";
import type { SmsForm } from "./SmsForm";

interface Props {
  form: SmsForm;
  /** Labels before the phone number and the code. */
  labels?: [mobile: string, code: string];
  /** Notes under the phone number and under the code. */
  notes?: [mobile?: string, code?: string];
  /** Whether the phone number is read-only, so that the user types only the code. */
  fixed?: boolean;
  /** Puts the focus into the first field to fill in. */
  isAsked?: boolean;
  /** Enter checks the field and shows what is wrong with it. */
  checks?: boolean;
  sendLabel?: string;
  againLabel?: string;
}

/** The fields of an `SmsForm`: phone number and code. */
export const SmsFields = observer(function SmsFields({ form, labels, notes, fixed = false, isAsked, checks, ...send }: Props) {
  const fields = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (isAsked) fields.current?.querySelectorAll("input")[fixed ? 1 : 0]?.focus();
  }, [isAsked, fixed]);
  return (
    <div ref={fields} className={css.fields}>
      <Row
        label={labels?.[0]}
        note={notes?.[0]}
        type="tel"
        autoComplete="tel-national"
        maxLength={11}
        placeholder={R.string("sms_phone_hint")}
        disabled={fixed}
        value={form.mobile}
        onText={form.typeMobile}
        onKeyDown={({ key }) => checks && key === "Enter" && form.check("mobile")}
      />
      <Row
        label={labels?.[1]}
        note={notes?.[1]}
        inputMode="numeric"
        autoComplete="one-time-code"
        maxLength={4}
        placeholder={R.string("sms_code_hint")}
        value={form.code}
        onText={form.typeCode}
        onKeyDown={({ key }) => checks && key === "Enter" && form.check("code")}
        end={<Send form={form} {...send} />}
      />
    </div>
  );
});

interface RowProps extends ComponentProps<"input"> {
  label: string | undefined;
  note: string | undefined;
  onText(text: string): void;
  end?: ReactNode;
}

const Row = ({ label, note, onText, end, ...input }: RowProps) => (
  <div>
    <label className={css.row}>
      {label && <span>{label}</span>}
      <input
        aria-label={label ?? input.placeholder}
        enterKeyHint="done"
        onChange={({ target }) => onText(target.value)}
        {...input}
      />
      {end}
    </label>
    {note && <p className={css.note}>{note}</p>}
  </div>
);

type SendProps = Pick<Props, "form" | "sendLabel" | "againLabel">;

const Send = observer(function Send({ form, sendLabel = R.string("sms_send"), againLabel = sendLabel }: SendProps) {
  const { send, canSend, isSent, sms } = form;
  return (
    <Button kind="tint" size="small" disabled={!canSend} onTap={send.run}>
      {isSent && !canSend ? `${sms.countdown.left}s` : isSent ? againLabel : sendLabel}
    </Button>
  );
});
