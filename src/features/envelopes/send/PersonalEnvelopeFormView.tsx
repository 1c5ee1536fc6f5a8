/*
 * Draws the form for an envelope to one person: preset sums, a field for another sum, and a switch
 * for the confirmation. Presets and field are two ways to set one sum, and the model clears one
 * when the other is used, so they can't contradict each other on the screen. The page gets its
 * button and the receiver's icon once `person` is loaded.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { hideKeyboard } from "../../../toolkit/keyboard";
import { R } from "../R";
import { EnvelopeFormPage } from "./EnvelopeFormPage";
import { type PersonalEnvelopeForm, presetEnvelopeSums } from "./PersonalEnvelopeForm";
import css from "./send.module.css";

/**
 * One element serves all the places that show a coin; React elements are immutable, so it can be
 * used repeatedly.
 */
const coin = <Picture src={R.imagePath("ic_money.png")} width={20} />;

export const PersonalEnvelopeFormView = observer(function PersonalEnvelopeFormView({ model }: { model: PersonalEnvelopeForm }) {
  // A preset looks pressed when it equals `preset`. Typing sets that to 0, which isn't among the
  // sums, so no button stays pressed: after 66 and then a typed "30", `preset` is 0 and the sum is
  // 30.
  const { person, submit, preset, typed, waits, choose, setText, toggle } = model;
  return (
    <EnvelopeFormPage icon={person.value?.icon ?? ""} submit={submit} isReady={!!person.value}>
      <QueryView of={person}>
        {({ name }) => (
          <>
            <h2 className={css.name}>{name}</h2>
            <p className={css.label}>{R.string("select_the_money_of_red_envelop")}</p>
            <div className={css.sums}>
              {presetEnvelopeSums.map((coins) => (
                <button
                  key={coins}
                  type="button"
                  aria-pressed={coins === preset}
                  onClick={() => {
                    // A preset needs no keyboard, which may still be open from the field below.
                    hideKeyboard();
                    // This also empties `typed`, so the field doesn't go on showing a sum that no
                    // longer counts.
                    choose(coins);
                  }}
                >
                  <NumText>{coins}</NumText>
                  {coin}
                </button>
              ))}
            </div>
            <p className={css.label}>{R.string("or_custom_money_of_red_envelop")}</p>
            <label className={css.typed}>
              <input
                inputMode="numeric"
                enterKeyHint="done"
                maxLength={9}
                aria-label={R.string("or_custom_money_of_red_envelop")}
                value={typed}
                onChange={({ target }) => setText(target.value)}
              />
              {coin}
            </label>
            <button type="button" aria-pressed={waits} className={css.waits} onClick={toggle}>
              <i>{waits && <Picture src={R.imagePath("icon_checkbox_selected.svg")} width={14} />}</i>
              {R.string("confirm_again_then_adversary_receive")}
            </button>
            {waits && <p className={css.returns}>{R.string("unconfirmed_red_envelope_will_return")}</p>}
          </>
        )}
      </QueryView>
    </EnvelopeFormPage>
  );
});
