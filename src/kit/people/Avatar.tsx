import { trustedImageUrl } from "../../base/media/imageUrl";
import { R } from "../../base/R";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import { Picture } from "../pictures/Picture";
import css from "./Avatar.module.css";

interface Props {
  /** As sent by the service: a path in its storage, an address there, or nothing. */
  icon: string | undefined;
  size?: number;
  /** Name of the person, if no text beside the picture tells it. */
  alt?: string;
}

/** The round picture of a user, a room or a group. */
export function Avatar({ icon = "", size = 48, alt = "" }: Props) {
  const box = { width: size, height: size };
  const nobodysFace = R.imagePath("user_icon_default.png");
  const nobody = <Picture src={nobodysFace} width={size} alt={alt} />;
  // shown only until the avatar has loaded, so it is no `Picture`, which costs more
  const waiting = <span className={css.waiting} style={{ ...box, backgroundImage: `url("${nobodysFace}")` }} />;
  const url = trustedImageUrl(icon, size > 75 ? "!head375" : "!head150");
  return (
    <span className={css.avatar} style={box}>
      <CachedNetworkImage imageUrl={url} width={size} alt={alt} placeholder={waiting} errorWidget={nobody} />
    </span>
  );
}
