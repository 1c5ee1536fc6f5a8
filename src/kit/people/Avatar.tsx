import { trustedImageUrl } from "../../base/media/imageUrl";
import { R } from "../../base/R";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import { Picture } from "../pictures/Picture";
import css from "./Avatar.module.css";

interface Props {
  /** As the service sends it: a path in its storage, an address there, or nothing. */
  icon: string | undefined;
  size?: number;
  /** The person's name, where no text beside the picture says it. */
  alt?: string;
}

/** The round picture of a person, a room or a group. */
export function Avatar({ icon = "", size = 48, alt = "" }: Props) {
  const box = { width: size, height: size };
  const nobodysFace = R.imagePath("user_icon_default.png");
  const nobody = <Picture src={nobodysFace} width={size} alt={alt} />;
  const waiting = <span className={css.waiting} style={{ ...box, backgroundImage: `url("${nobodysFace}")` }} />; // lighter than a picture for a moment
  const url = trustedImageUrl(icon, size > 75 ? "!head375" : "!head150");
  return (
    <span className={css.avatar} style={box}>
      <CachedNetworkImage imageUrl={url} width={size} alt={alt} placeholder={waiting} errorWidget={nobody} />
    </span>
  );
}
