/*
 * Shows the identity that is bound to the account, or the form to bind one. The model's `identity`
 * decides between the two, and the bottom button belongs to the form alone. What the user types
 * goes straight into the model, which also decides when it may be submitted.
 */
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { Loading } from "../../../kit/loading/Loading";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { IdAuthModel } from "./IdAuthModel";
import css from "./IdAuthScreen.module.css";
import type { VerifiedIdentity } from "./identityApi";

export const open = ({ life }: Entry) => new IdAuthModel(life);

export const View = observer(function IdAuthScreen({ model }: { model: IdAuthModel }) {
  const { identity, submit, canSubmit } = model;
  // Comparing with `false` also rules out an identity that isn't loaded yet, where `isChecked` is
  // undefined. During a reload the button disappears too, so nothing can be submitted while the
  // result is awaited.
  const isOpen = identity.value?.isChecked === false && !identity.reloading;
  const foot = (
    <BottomButton disabled={!canSubmit} busy={submit.busy} onTap={submit.run}>
      {R.string("id_next")}
    </BottomButton>
  );
  // A reload replaces the form with the loading sign. The typed text survives this because the
  // model holds it, not the inputs.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("id_title")} />} bottomNavigationBar={isOpen && foot}>
      {identity.reloading ? (
        <Loading />
      ) : (
        <QueryView of={identity}>{(known) => (known.isChecked ? <Checked {...known} /> : <Form model={model} />)}</QueryView>
      )}
    </OverflowScaffold>
  );
});

const Checked = ({ name, number }: VerifiedIdentity) => (
  <section className={css.checked}>
    <Picture src={R.imagePath("auth_success.png")} width={72} />
    <h2>{R.string("id_done")}</h2>
    <p>{R.string("id_final")}</p>
    <div className={css.row}>
      {R.string("id_name")}
      <span>{name}</span>
    </div>
    <div className={css.row}>
      {R.string("id_number")}
      <span>{number}</span>
    </div>
  </section>
);

/**
 * An observer of its own, because it reads the typed text: a key press redraws the form, while the
 * screen around it redraws only when `canSubmit` flips.
 */
const Form = observer(function Form({ model }: { model: IdAuthModel }) {
  return (
    <section>
      <p className={css.notice}>{R.string("id_notice")}</p>
      <Field
        label={R.string("id_name")}
        placeholder={R.string("id_name_hint")}
        maxLength={20}
        value={model.name}
        onText={model.setName}
      />
      <Field
        label={R.string("id_number")}
        placeholder={R.string("id_number_hint")}
        maxLength={18}
        value={model.number}
        onText={model.setNumber}
      />
    </section>
  );
});

interface FieldProps extends ComponentProps<"input"> {
  label: string;
  onText(text: string): void;
}

/**
 * `onChange` comes after the spread, so a handler among the passed props can't replace the one
 * that reports the text.
 */
const Field = ({ label, onText, ...input }: FieldProps) => (
  <label className={css.row}>
    {label}
    <input {...input} autoComplete="off" enterKeyHint="done" onChange={({ target }) => onText(target.value)} />
  </label>
);
