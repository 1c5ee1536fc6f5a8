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
  /** Whether a tap pauses and continues the video. If false, taps pass through to the element behind it. */
  pauses?: boolean;
}

/** Plays with sound. If the browser refuses that, as it does without a tap, plays muted. */
function play(video: HTMLVideoElement) {
  takeAudioFocus();
  video.muted = false;
  video.play().catch((error) => {
    if (error.name !== "NotAllowedError") return; // other errors are handled by `onError`
    video.muted = true;
    video.play().catch(() => {});
  });
}

/** Plays a video in a loop, as large as its place, with a thin progress bar. */
export function VideoPlayer({ url, poster, plays, fit = "contain", pauses = false }: Props) {
  const video = useRef<HTMLVideoElement>(null);
  const line = useRef<HTMLDivElement>(null);
  const [state, setState] = useState<"waits" | "runs" | "fails">("waits");
  const [held, setHeld] = useState(false);

  useEffect(() => {
    const player = video.current;
    if (!player || !plays || held) return;
    play(player);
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

  const tryAgain = () => {
    setState("waits");
    setHeld(false);
    video.current?.load();
    if (video.current) play(video.current);
  };
  const fails = state === "fails";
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
      />
      {pauses && (
        <button
          type="button"
          className={css.whole}
          aria-label={R.string(fails ? "base_retry" : held ? "video_play" : "video_pause")}
          onClick={fails ? tryAgain : () => setHeld(!held)}
        />
      )}
      {plays && held && !fails && (
        <div className={css.middle}>
          <Picture src={R.imagePath("player_btn_play.png")} width={80} />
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
