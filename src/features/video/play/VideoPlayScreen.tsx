/*
 * Shows the videos over the whole screen and closes on a button, a long pull or a fast one. `View`
 * handles the opening, the closing and the pull, while `Films` gives the pager one page for each
 * video and sends its events to the model. `Nothing` is shown as long as the model has no current
 * video.
 */
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import { sharedElementKeyOf } from "../../../base/media/VideoInfo";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loading } from "../../../kit/loading/Loading";
import { Picture } from "../../../kit/pictures/Picture";
import { Pager } from "../../../toolkit/Pager";
import type { Entry } from "../../../toolkit/PageStack";
import { animateSharedElement } from "../../../toolkit/sharedElement";
import { watchPull } from "../../../toolkit/watchPull";
import { R } from "../R";
import type { VideoPlayArgs } from "../register";
import { VideoPlayModel } from "./VideoPlayModel";
import css from "./VideoPlayScreen.module.css";
import { VideoSlide } from "./VideoSlide";

export const open = (entry: Entry<VideoPlayArgs>) => new VideoPlayModel(entry);

/** Grows out of the cover that was tapped, and shrinks back to that of the last video. */
export const View = observer(function VideoPlayScreen({ model }: { model: VideoPlayModel }) {
  const { entry, current, close } = model;
  const screen = useRef<HTMLDivElement>(null);

  // Runs on opening and again when `entry.ended` changes. The video is read from the model inside
  // the effect and is no dependency, since a swipe would otherwise start the animation again.
  useLayoutEffect(() => {
    if (screen.current && model.current)
      animateSharedElement(screen.current, sharedElementKeyOf(model.current), entry.ended ? "out" : "in");
  }, [model, entry.ended]);

  // `close` is bound once for each model, so the pull is watched by one listener until the
  // component goes, when the abort ends it.
  useLayoutEffect(() => {
    const handle = screen.current;
    if (!handle) return;
    const life = new AbortController();
    const pulled = {
      value: 0,
      // Writes to the element itself, so that following the finger needs no render. `value` must
      // be kept too, because the release is judged by it.
      hold(y: number) {
        pulled.value = y;
        handle.style.translate = `0 ${y}px`;
      },
    };
    // Distance or speed is enough alone: 320 px at speed 0 closes, and so does 50 px at 600, but
    // 120 px at 200 puts the screen back at 0.
    const onRelease = (speed: number) => (pulled.value > 300 || speed > 500 ? close() : pulled.hold(0));
    watchPull({ handle, along: "clientY", spring: pulled, onRelease }, life.signal);
    return () => life.abort();
  }, [close]);

  return (
    <div ref={screen} className={css.screen}>
      {current ? <Films model={model} /> : <Nothing model={model} />}
      <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={close}>
        <Picture src={R.imagePath("close.svg")} />
      </button>
    </div>
  );
});

const Films = observer(function Films({ model }: { model: VideoPlayModel }) {
  const { videos, vid, turn, selectPage } = model;
  const pages = videos.map((video, at) => ({
    name: `${video.vid}`,
    draw: () => <VideoSlide model={model} video={video} at={at} />,
  }));
  // `at` follows the settled `vid` and not `seen`, so the position given to the pager does not
  // change in the middle of a swipe. The names are strings, which the model turns back into
  // serials before it compares them.
  return <Pager pages={pages} at={`${vid}`} onTurn={turn} onSettle={selectPage} />;
});

/**
 * Reached while the feed loads, and also when it has failed or holds no videos. The last two look
 * the same here and offer another try.
 */
const Nothing = observer(function Nothing({ model }: { model: VideoPlayModel }) {
  return model.isLoading ? <Loading /> : <ErrorData message={R.string("video_error_retry")} onTap={model.tryAgain} empty />;
});
