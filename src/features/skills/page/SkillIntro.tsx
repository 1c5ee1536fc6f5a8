/*
 * Draws the part of the skill page with the remaining photos, the voice button and the text.
 * Photos and text come from `skill`, while taps and the voice go through `model`. The voice button
 * is an observer of its own, so playback redraws it without the photos.
 */
import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import { R } from "../R";
import type { Skill } from "../skillApi";
import { Tags } from "../Tags";
import type { VoiceIntroAutoplay } from "../voice/VoiceIntroAutoplay";
import css from "./SkillIntro.module.css";
import type { SkillModel } from "./SkillModel";

/** More photos, the companion's voice, and what he writes about his skill. */
export const SkillIntro = observer(function SkillIntro({ skill, model }: { skill: Skill; model: SkillModel }) {
  const { photos, description, tags } = skill;
  // The first photo is left out because the cover shows it, so a skill with one photo gets no row
  // here. The tags belong to the text's paragraph and are not drawn when the description is empty.
  return (
    <section>
      {photos.length > 1 && (
        <div className={css.photos}>
          {photos.slice(1).map((photo, at) => (
            <button
              key={at}
              type="button"
              aria-label={R.string(photo.isVideo ? "look_video" : "look_photo")}
              onClick={() => model.view(photo)}
              {...sharedElementProps(photo.large)}
            >
              <CachedNetworkImage imageUrl={trustedImageUrl(photo.image, "!head150")} width={64} />
              {photo.isVideo && (
                <i>
                  <Picture src={R.imagePath("video_play.png")} width={20} />
                </i>
              )}
            </button>
          ))}
        </div>
      )}
      {model.voice && <SoundButton voice={model.voice} />}
      {description && (
        <p className={css.text}>
          {description}
          <Tags tags={tags} />
        </p>
      )}
    </section>
  );
});

const SoundButton = observer(function SoundButton({ voice }: { voice: VoiceIntroAutoplay }) {
  // These are read while drawing, which is how the observer learns what to follow. The button
  // shows `left`, so 7 reads as 7", while its label is built from `seconds`.
  const { plays, left, seconds } = voice.introduction;
  return (
    <button
      type="button"
      className={css.voice}
      aria-label={R.string("voice_intro", seconds)}
      aria-pressed={plays}
      onClick={voice.play}
    >
      <Picture src={R.imagePath(plays ? "icon_audio_playing.webp" : "icon_audio_playing.png")} width={18} />
      {left}"
    </button>
  );
});
