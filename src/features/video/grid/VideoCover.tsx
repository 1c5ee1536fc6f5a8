/*
 * Draws one cell of the grid as a button with the cover, the avatar and name of the author, and
 * the number of views. A tap hands the video back through `onTap`, and the shared element key lets
 * the player grow out of this cell.
 */
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { sharedElementKeyOf, type VideoInfo } from "../../../base/media/VideoInfo";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import { R } from "../R";
import { heightRatioOf } from "./columnsOf";
import css from "./VideoScreen.module.css";

export function VideoCover({ video, onTap }: { video: VideoInfo; onTap(video: VideoInfo): void }) {
  const { cover, icon, name, viewNum } = video;
  // CSS wants width divided by height, the inverse of what `heightRatioOf` returns: 720 by 1280
  // gives 1.78 there and 0.5625 here. `columnsOf` adds up the same ratio, so both must keep using
  // it, or the columns would be balanced by heights that are not drawn.
  const style = { aspectRatio: 1 / heightRatioOf(video) };
  return (
    <div className={css.cell}>
      <button
        type="button"
        className={css.cover}
        style={style}
        onClick={() => onTap(video)}
        {...sharedElementProps(sharedElementKeyOf(video))}
      >
        <CachedNetworkImage imageUrl={trustedImageUrl(cover, "!cover375")} width="100%" height="100%" />
        <span className={css.foot}>
          <span>
            <Avatar icon={icon} size={30} />
          </span>
          <b>{name}</b>
          <small>
            <Picture src={R.imagePath("video_vnum.png")} width={11} />
            <NumText>{viewNum || "0"}</NumText>
          </small>
        </span>
      </button>
    </div>
  );
}
