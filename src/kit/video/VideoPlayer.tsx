import { useEffect, useRef, useState } from "react";
import { R } from "../../base/R";
import { Button } from "../Button";
import { Loading } from "../Loading";
import css from "./VideoPlayer.module.css";

interface Props {
  url: string;
  /** Stands there until the first of the video has come. */
  poster?: string | undefined;
  /** Only the one that is looked at plays; the others wait at its side, ready. */
  plays: boolean;
  /** "cover" fills the place, and cuts what does not fit. */
  fit?: "contain" | "cover";
}

/** With its sound, where the browser allows that: without a tap before it, it does not. */
const play = (video: HTMLVideoElement) =>
  video.play().catch((error) => {
    if (error.name !== "NotAllowedError") return; // its `error` event tells
    video.muted = true;
    return video.play().catch(() => {});
  });

/** Plays a video again and again, as large as its place, with a thin line that tells how far it is. */
export function VideoPlayer({ url, poster, plays, fit = "contain" }: Props) {
  const video = useRef<HTMLVideoElement>(null);
  const line = useRef<HTMLDivElement>(null);
  const [state, setState] = useState<"waits" | "runs" | "fails">("waits");

  useEffect(() => {
    const player = video.current;
    if (!player || !plays) return;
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
  }, [plays]);

  const tryAgain = () => {
    setState("waits");
    video.current?.load();
    if (video.current) play(video.current);
  };
  return (
    <div className={css.player}>
      {/* biome-ignore lint/a11y/useMediaCaption: nobody writes any for what people film */}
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
      {plays && state === "waits" && (
        <div className={css.waits}>
          <Loading />
        </div>
      )}
      {state === "fails" && (
        <div className={css.fails}>
          {R.string("video_fails")}
          <Button size="small" onTap={tryAgain}>
            {R.string("base_retry")}
          </Button>
        </div>
      )}
      <div ref={line} className={css.line} />
    </div>
  );
}
