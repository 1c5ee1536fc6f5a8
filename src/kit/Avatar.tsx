import { chosenImageUrl } from "../base/imageUrl";
import { R } from "../base/R";
import css from "./Avatar.module.css";
import { Picture } from "./Picture";
import { CachedNetworkImage } from "./pictures/CachedNetworkImage";

interface Props {
  /** As the service sends it: a path in its storage, an address there, or nothing. */
  icon: string | undefined;
  size?: number;
  /** The person's name, where no text beside the picture says it. */
  alt?: string;
}

/** The round picture of a person, a room or a group. */
export function Avatar({ icon = "", size = 48, alt = "" }: Props) {
  const nobody = <Picture src={R.imagePath("user_icon_default.png")} width={size} alt={alt} />;
  const url = chosenImageUrl(icon, size > 75 ? "!head375" : "!head150");
  return (
    <span className={css.avatar} style={{ width: size, height: size }}>
      <CachedNetworkImage imageUrl={url} width={size} alt={alt} placeholder={nobody} errorWidget={nobody} />
    </span>
  );
}
