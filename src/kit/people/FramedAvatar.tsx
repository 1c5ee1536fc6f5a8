import { imageUrl } from "../../base/media/imageUrl";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import { Avatar } from "./Avatar";
import css from "./FramedAvatar.module.css";

/** An avatar with the frame that the user wears. `frame` is a path in the storage, or an address. */
export const FramedAvatar = ({ icon, size, frame }: { icon: string; size: number; frame?: string | undefined }) => (
  <span className={css.framed}>
    <Avatar icon={icon} size={size} />
    {frame && (
      <span className={css.frame}>
        <CachedNetworkImage imageUrl={imageUrl(frame)} width="100%" height="100%" />
      </span>
    )}
  </span>
);
