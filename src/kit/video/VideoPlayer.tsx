import { useEffect, useRef, useState } from "react";
import { takeAudioFocus } from "../../base/media/takeAudioFocus";
import { ErrorData } from "../loading/ErrorData";
import { Loading } from "../loading/Loading";
import { Picture } from "../pictures/Picture";
import { R } from "./R";
import css from "./VideoPlayer.module.css";

interface Props {
  url: string;
  /** Picture that is shown until the video starts. */
  poster?: string | undefined;
  /** Whether this video is on the screen and plays. Its neighbours load only their beginning. */
  plays: boolean;
  /** "cover" fills the place and cuts off what does not fit. */
  fit?: "contain" | "cover";
  /**
   * Whether a tap pauses and continues the video. If false, taps pass through to the element behind it, except the one that
   * the browser wants before it plays sound.
   */
  pauses?: boolean;
}

/**
 * Plays with sound. If the browser refuses that, as it does without a tap, plays muted. `onRefused`: called if it refuses even
 * that, as iPhones do in Low Power Mode.
 */
function play(video: HTMLVideoElement, onRefused: () => void) {
  const attempt = (onNeedsTap: () => void) => {
    video.play().catch((error) => error.name === "NotAllowedError" && onNeedsTap()); // other errors are handled by `onError`
  };
  takeAudioFocus();
  video.muted = false;
  attempt(() => {
    video.muted = true;
    attempt(onRefused);
  });
}

/** Plays a video in a loop, as large as its place, with a thin progress bar. */
export function VideoPlayer({ url, poster, plays, fit = "contain", pauses = false }: Props) {
  const video = useRef<HTMLVideoElement>(null);
  const line = useRef<HTMLDivElement>(null);
  const [state, setState] = useState<"waits" | "runs" | "fails">("waits");
  const [held, setHeld] = useState(false);
  const [muted, setMuted] = useState(false);

  useEffect(() => {
    const player = video.current;
    if (!player || !plays || held) return;
    play(player, () => setHeld(true));
    let next = 0;
    const draw = () => {
      if (line.current) line.current.style.transform = `scaleX(${player.currentTime / player.duration || 0})`;
      next = requestAnimationFrame(draw);
    };
    draw();
    return () => {
      cancelAnimationFrame(next);
      player.pause();
    };
  }, [plays, held]);

  // continues a paused video when the user comes back to it
  useEffect(() => () => setHeld(false), [plays]);

  const start = () => video.current && play(video.current, () => setHeld(true));
  const tryAgain = () => {
    setState("waits");
    setHeld(false);
    video.current?.load();
    start();
  };
  const fails = state === "fails";
  const isSilent = muted && !held && !fails;
  return (
    <div className={css.player}>
      {/* biome-ignore lint/a11y/useMediaCaption: the videos of users have no captions */}
      <video
        ref={video}
        src={url}
        poster={poster}
        loop
        playsInline
        preload={plays ? "auto" : "metadata"}
        style={{ objectFit: fit }}
        onWaiting={() => setState("waits")}
        onPlaying={() => setState("runs")}
        onError={() => setState("fails")}
        onVolumeChange={({ currentTarget }) => setMuted(currentTarget.muted)}
      />
      {(pauses || isSilent || (held && !fails)) && (
        <button
          type="button"
          className={css.whole}
          aria-label={R.string(fails ? "base_retry" : held ? "video_play" : muted ? "video_unmute" : "video_pause")}
          onClick={fails ? tryAgain : isSilent ? start : () => setHeld(!held)}
        />
      )}
      {plays && held && !fails && (
        <div className={css.middle}>
          <Picture src={R.imagePath("player_btn_play.png")} width={80} />
        </div>
      )}
      {plays && isSilent && (
        <div className={css.muted}>
          <Picture src={R.imagePath("muted.png")} width={40} />
        </div>
      )}
      {plays && !held && state === "waits" && (
        <div className={css.middle} data-waits>
          <Loading />
        </div>
      )}
      {fails && (
        <div className={css.middle} data-fails>
          <ErrorData message={R.string("video_error_retry")} onTap={tryAgain} empty />
        </div>
      )}
      <div ref={line} className={css.line} />
    </div>
  );
}
