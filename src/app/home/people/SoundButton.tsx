import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Picture } from "../../../kit/pictures/Picture";
import { AudioPlay } from "../../../kit/voice/AudioPlay";
import { R } from "./R";
import css from "./SoundButton.module.css";

interface Props {
  audioUrl: string;
  /** The length of the clip, in seconds. */
  duration: number;
  /** Shown before the loudspeaker icon. */
  tagWidget?: ReactNode;
}

/** A person's voice introduction. While it plays, its seconds count down. Without a clip only the label is shown. */
export const SoundButton = observer(function SoundButton({ audioUrl, duration, tagWidget }: Props) {
  if (!audioUrl) return <span className={css.label}>{tagWidget}</span>;
  const { now, play } = AudioPlay.instance;
  const seconds = (now?.url === audioUrl && now.left) || duration;
  return (
    <button
      type="button"
      className={css.button}
      data-plays={seconds < duration}
      data-small
      aria-label={R.string("voice_intro", duration)}
      onClick={(event) => {
        event.stopPropagation();
        play(audioUrl, duration);
      }}
    >
      {tagWidget && <span className={css.label}>{tagWidget}</span>}
      <Picture src={R.imagePath("icon_sound.png")} width={14} />
      <b>{seconds} "</b>
    </button>
  );
});
