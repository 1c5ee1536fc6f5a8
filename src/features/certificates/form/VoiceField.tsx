/*
 * Shows the voice of an application as one button: its length if there is a voice, a
 * microphone-style prompt otherwise. The component holds no state; the tap goes to `model.voice`,
 * which changes the form, and the form redraws the button.
 */
import { observer } from "mobx-react-lite";
import { formatTimeClock } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { CertificateFieldProps } from "./CertificateForm";
import css from "./VoiceField.module.css";

/** The voice for the skill. A tap records one, or opens a menu if a recording exists. */
export const VoiceField = observer(function VoiceField({ form, model }: CertificateFieldProps) {
  // `hasVoice` covers a new recording and a stored voice. `duration` fits both, because `record`
  // overwrites it together with the recording and `removeVoice` sets it back to 0.
  const { hasVoice, item, values } = form;
  return (
    <section>
      <h2>{R.string("record_skill_voice")}</h2>
      <p>{item.voiceHint ?? R.string("record_voice_introduce_skill")}</p>
      <button
        type="button"
        className={css.voice}
        data-full={hasVoice}
        aria-label={R.string("record_skill_voice")}
        onClick={model.voice.run}
      >
        {hasVoice ? (
          <>
            <NumText>{formatTimeClock(values.duration)}</NumText>
            <Picture src={R.imagePath("audio.png")} width={20} />
          </>
        ) : (
          <Picture src={R.imagePath("icon_voice.png")} width={26} />
        )}
      </button>
    </section>
  );
});
