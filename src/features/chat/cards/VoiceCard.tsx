import { when } from "mobx";
import { useState } from "react";
import { eventCenter } from "../../../base/events";
import { takeAudioFocus } from "../../../base/media/takeAudioFocus";
import { platform } from "../../../base/phone/platform";
import { showError } from "../../../kit/dialogs/Toast";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import type { MessageContent } from "../../../link/im/MessageContent";
import { playVoice } from "../../../link/im/playVoice";
import { Rongcloud } from "../../../link/im/Rongcloud";
import { sleep } from "../../../toolkit/timers";
import css from "./cards.module.css";
import { R } from "./R";

interface Voice {
  audio: string;
  seconds: number;
}

export function read(_: unknown, { audioData, uri, duration }: MessageContent): Voice | undefined {
  const audio = platform === "ios" ? audioData || uri : uri || audioData;
  return audio ? { audio, seconds: Math.min(60, Math.max(1, duration)) } : undefined;
}

let stop = () => {};

function hush() {
  stop();
  Rongcloud.stopPlayVoice().catch(() => {});
}

interface Props {
  data: Voice;
  message: MessageContent;
  own: boolean;
}

/** One voice message plays at a time; another tap plays it from the start. */
export function View({ data: { audio, seconds }, message, own }: Props) {
  const [plays, setPlays] = useState(false);
  const play = async () => {
    stop();
    const life = new AbortController();
    stop = () => {
      life.abort();
      setPlays(false);
    };
    takeAudioFocus(hush);
    setPlays(true);
    eventCenter.addListener("Navigator.Page.Push", hush, life.signal); // the page that opens may be a call, which needs silence
    when(() => message.type !== "voice", hush, { signal: life.signal }); // the sender has recalled the message
    try {
      await playVoice(audio);
      await sleep((seconds + 1) * 1000, life.signal); // phones leave the last, unfinished second out of the duration
    } catch (error) {
      if (!life.signal.aborted) showError(error);
    }
    if (!life.signal.aborted) hush(); // the recording may be longer than its sender says
  };
  return (
    <button
      type="button"
      className={css.voice}
      data-own={own}
      style={{ width: 44 + seconds * 2 }}
      aria-pressed={plays}
      aria-label={R.string("voice_seconds", seconds)}
      onClick={play}
    >
      <Picture src={R.imagePath(plays ? "wave_on.svg" : "wave.svg")} width={20} />
      <NumText>{seconds} "</NumText>
    </button>
  );
}
