/*
 * Lays out the application for one skill, from its introduction down to the submit button. The
 * skill's own data decides which parts appear: the game id and level rows, the cover and the voice
 * are left out where the skill does not ask for them. What is shown is read from the observable
 * form, so a change made anywhere redraws the page. The description is written straight into the
 * form, while the game id, the level and the sending go through the model, which awaits a dialog
 * or the server.
 */
import { observer } from "mobx-react-lite";
import { maxDescriptionLength } from "../../../../wire/certificates";
import { Util } from "../../../base/phone/Util";
import { Button } from "../../../kit/controls/Button";
import { TextArea } from "../../../kit/form/TextArea";
import { LineSetting } from "../../../kit/lists/LineSetting";
import { PrivacyIntroduceScreen } from "../../../kit/terms/openPrivacyIntroduce";
import type { ApplicantInfo } from "../certificateApi";
import { R } from "../R";
import { ApplicantFace } from "./ApplicantFace";
import type { ApplicationForm } from "./ApplicationForm";
import css from "./CertificateForm.module.css";
import type { CertificateModel } from "./CertificateModel";
import { CoverField } from "./CoverField";
import { VoiceField } from "./VoiceField";

/**
 * The form is passed beside the model because `model.form` may be undefined. Whoever renders a
 * field has already checked that there is one, so fields need no check of their own.
 */
export interface CertificateFieldProps {
  form: ApplicationForm;
  model: CertificateModel;
}

/**
 * `demo` comes from the loaded data and not from the form, as it is the example shown beside the
 * applicant's face and is never sent.
 */
export const CertificateForm = observer(function CertificateForm({
  form,
  demo,
  model,
}: CertificateFieldProps & { demo: ApplicantInfo["demo"] }) {
  // `item` is excluded from MobX tracking and does not change during the life of a form, so the
  // sections stay the same while the user types.
  const { description, condition, levels, needsGameId, needsVoice } = form.item;
  return (
    <div className={css.form}>
      <section>
        <h2>{R.string("skill_introduce")}</h2>
        <p>{description}</p>
        {condition && (
          <>
            <h2>{R.string("skill_certificate_request")}</h2>
            <p>{condition}</p>
          </>
        )}
      </section>
      {(needsGameId || levels.length > 0) && (
        <section>
          <h2>{R.string("input_skill_level")}</h2>
          <div className={css.rows}>
            {needsGameId && <LineSetting title={R.string("game_id")} message={form.values.gameId} onTap={model.enterGameId} />}
            {levels.length > 0 && <LineSetting title={R.string("level")} message={form.levelTitle} onTap={model.chooseLevel} />}
          </div>
        </section>
      )}
      {form.applicant.name && <ApplicantFace form={form} demo={demo} model={model} />}
      {!form.noCover && <CoverField form={form} model={model} />}
      {needsVoice && <VoiceField form={form} model={model} />}
      <section>
        <h2>{R.string("receive_order_intro")}</h2>
        <div className={css.text}>
          <TextArea
            value={form.values.description}
            onChange={(description) => form.change({ description })}
            hint={R.string("describe")}
            most={maxDescriptionLength}
          />
        </div>
      </section>
      <footer>
        <small>
          {R.string("submit_means_agree")}
          <button type="button" onClick={() => PrivacyIntroduceScreen.show(Util.appName, R.string("user_protocal"))}>
            {R.string("user_protocal")}
          </button>
        </small>
        <Button size="large" busy={model.submit.busy} onTap={model.submit.run}>
          {R.string("submit")}
        </Button>
      </footer>
    </div>
  );
});
