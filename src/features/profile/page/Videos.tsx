/*
 * Shows the video section of a profile from a VideosModel, which holds the list and carries out
 * playing, uploading and removing. Each tile reports back by position or by id, depending on the
 * action. The upload button and the long press exist only if the videos are the user's own.
 */
import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { sharedElementKeyOf, type VideoInfo } from "../../../base/media/VideoInfo";
import { NumText } from "../../../kit/marks/NumText";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { longPressProps } from "../../../toolkit/pressable";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import { R } from "../R";
import { ProfileSection } from "./ProfileSection";
import css from "./Videos.module.css";
import type { VideosModel } from "./VideosModel";

/** The person's videos. The user can add to his own ones, and delete one by a long press. */
export const Videos = observer(function Videos({ model }: { model: VideosModel }) {
  const { videos, isOwn, upload } = model;
  // An empty list hides the section for other people's videos, but the user's own stays, because
  // it holds the upload button.
  if (!videos.length && !isOwn) return null;
  return (
    <ProfileSection title={R.string("video_feed")}>
      {isOwn && (
        <button type="button" className={css.upload} aria-busy={upload.busy} onClick={() => upload.run()}>
          <Picture src={R.imagePath("camera.svg")} width={20} />
          {R.string("upload_video")}
          <Picture src={R.imagePath("add.svg")} width={20} />
        </button>
      )}
      {videos.map((video, at) => (
        <Tile key={video.vid} video={video} model={model} at={at} />
      ))}
    </ProfileSection>
  );
});

/**
 * `at` is the position in the model's list and is what `play` needs, while `remove` gets the
 * `vid`, which doesn't shift when another video goes.
 */
const Tile = observer(function Tile({ video, model, at }: { video: VideoInfo; model: VideosModel; at: number }) {
  // The same video object also yields the shared element key. Its props are spread last, so they
  // would win over earlier ones of the same name, including `onClick`.
  const { vid, cover, viewNum } = video;
  return (
    <button
      type="button"
      className={css.tile}
      aria-label={R.string("play_video")}
      onClick={() => model.play(at)}
      {...(model.isOwn && longPressProps(() => model.remove.run(vid)))}
      {...sharedElementProps(sharedElementKeyOf(video))}
    >
      <CachedNetworkImage imageUrl={trustedImageUrl(cover, "!cover750")} width="100%" height="100%" />
      <i>
        <Picture src={R.imagePath("btn_play.png")} width={26} />
      </i>
      <small>
        <Picture src={R.imagePath("video_playnum.png")} width={14} />
        <NumText>{viewNum}</NumText>
      </small>
    </button>
  );
});
