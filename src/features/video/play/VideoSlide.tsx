/*
 * Draws one page of the player with the video, a button that leads to the author, and the number
 * of views. The model decides by `index` whether the slide is drawn and by `seen` whether it
 * plays. Playback thus passes to the next video during a swipe, as soon as that one fills most of
 * the screen, and it stops when the page is not visible.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { storageUrl, trustedImageUrl } from "../../../base/media/imageUrl";
import { sharedElementKeyOf, type VideoInfo } from "../../../base/media/VideoInfo";
import { NumText } from "../../../kit/marks/NumText";
import { isPageVisible } from "../../../kit/page/isPageVisible";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { VideoPlayer } from "../../../kit/video/VideoPlayer";
import { sharedImageSrc } from "../../../toolkit/sharedElement";
import { R } from "../R";
import type { VideoPlayModel } from "./VideoPlayModel";
import css from "./VideoPlayScreen.module.css";

/** A video and its author. Drawn only for the current one and its neighbours, as a phone decodes few at a time. */
export const VideoSlide = observer(function VideoSlide({
  model,
  video,
  at,
}: {
  model: VideoPlayModel;
  video: VideoInfo;
  at: number;
}) {
  const { vid, uid, path, cover, icon, name, viewNum } = video;
  // Looked up once, by the key that the cover in the grid carries, and kept for later renders. It
  // stands before the early return because hooks must run on each render.
  const [small] = useState(() => sharedImageSrc(sharedElementKeyOf(video)));
  // With `index` 4, slides 3, 4 and 5 are drawn. While no video is seen, `index` is -1 and only
  // slide 0 is drawn.
  if (Math.abs(at - model.index) > 1) return null;
  return (
    <div className={css.film} style={{ backgroundImage: small && `url("${small}")` }}>
      <VideoPlayer
        url={storageUrl(path)}
        poster={trustedImageUrl(cover, "!cover750")}
        plays={isPageVisible(model.entry) && model.seen === vid}
        pauses
      />
      <button type="button" className={css.author} onClick={() => model.openAuthor(uid)}>
        <Avatar icon={icon} size={32} />
        <span>{name}</span>
      </button>
      <small className={css.views}>
        <Picture src={R.imagePath("player_vnum.png")} width={12} />
        <NumText>{viewNum || "0"}</NumText>
      </small>
    </div>
  );
});
