/*
 * Draws the form of a `FamilyEnvelopeForm` inside the common page for envelopes. The outer
 * component waits for the number of members; `Fields` then shows the inputs and writes what is
 * typed straight back into the model through `fill`. Nothing is checked here: the texts are parsed
 * and compared when `submit` runs.
 */
import { observer } from "mobx-react-lite";
import { maxGreetingLength } from "../../../../wire/envelopes";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { TextArea } from "../../../kit/form/TextArea";
import { ListTile } from "../../../kit/lists/ListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { R } from "../R";
import { EnvelopeFormPage } from "./EnvelopeFormPage";
import type { FamilyEnvelopeForm } from "./FamilyEnvelopeForm";
import css from "./send.module.css";

export const FamilyEnvelopeFormView = observer(function FamilyEnvelopeFormView({ model }: { model: FamilyEnvelopeForm }) {
  const { members, submit } = model;
  const note = R.string("unclaimed_red_envelope_will_return", Util.appName);
  // The button at the foot appears once the number of members is known. The comparison with
  // `undefined` lets a loaded 0 count as ready, which a plain truth test would not.
  return (
    <EnvelopeFormPage icon={Session.icon ?? ""} submit={submit} isReady={members.value !== undefined} note={note}>
      <QueryView of={members}>{(count) => <Fields model={model} members={count} />}</QueryView>
    </EnvelopeFormPage>
  );
});

/**
 * An observer of its own: it reads the typed texts and the outer component doesn't, so a keystroke
 * needn't render the whole page again. `members` only fills the placeholder; the limit itself is
 * enforced in `cents()`.
 */
const Fields = observer(function Fields({ model, members }: { model: FamilyEnvelopeForm; members: number }) {
  // `fill` and `chooseKind` can be passed around without the model because the class binds them.
  const { kind, chooseKind, total, count, wish, fill } = model;
  return (
    <>
      <div className={css.rows}>
        <ListTile title={R.string("type_of_red_envelope")} subTitle={kind.label} onTap={chooseKind} />
        <label>
          {R.string("package_total_money")}
          <input
            inputMode="decimal"
            enterKeyHint="done"
            maxLength={12}
            placeholder={R.string("total_money_of_red_envelop")}
            value={total}
            onChange={({ target }) => fill("total", target.value)}
          />
          {Util.coin}
        </label>
        <label>
          {R.string("the_num_of_red_envelope")}
          <input
            inputMode="numeric"
            enterKeyHint="done"
            placeholder={R.string("total_num_of_the_family", members)}
            value={count}
            onChange={({ target }) => fill("count", target.value)}
          />
        </label>
      </div>
      <TextArea
        value={wish}
        onChange={(text) => fill("wish", text)}
        hint={R.string("package_all_the_best")}
        most={maxGreetingLength}
      />
    </>
  );
});
