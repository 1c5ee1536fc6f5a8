/*
 * Draws the line of picture and text above the list, chosen by the model's pull state and, before
 * release, by whether the pull is long enough.
 */
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { VideoModel } from "./VideoModel";
import css from "./VideoScreen.module.css";

const signs = {
  pull: ["down.svg", "video_down_to_refresh"],
  release: ["up.svg", "video_release_refresh"],
  refreshing: [undefined, "video_refreshing"],
  completed: ["done.svg", "video_refresh_completed"],
  failed: ["failed.svg", "video_refresh_failed"],
} as const;

/** Tells what a pull does, and then its outcome. */
export function PullHint({ pulled, isEnough }: { pulled: VideoModel["pulled"]; isEnough: boolean }) {
  // `idle` has no sign of its own, so the distance decides: idle with `isEnough` gives `release`
  // and up.svg. `refreshing` has no picture, which makes the ring appear instead.
  const [picture, text] = signs[pulled === "idle" ? (isEnough ? "release" : "pull") : pulled];
  return (
    <div className={css.head}>
      {picture ? <Picture src={R.imagePath(picture)} width={18} /> : <i className={css.ring} />}
      {R.string(text)}
    </div>
  );
}
