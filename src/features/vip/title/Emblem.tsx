import { storageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";

interface Props {
  /** Level of the title, from 1 to 5. */
  level: number;
  size: number;
  /** Whether the title has expired. */
  isFaint?: boolean;
}

/** The emblem of a title, in the frame that its holder wears. */
export const Emblem = ({ level, size, isFaint = false }: Props) => (
  <CachedNetworkImage
    imageUrl={storageUrl(`static/home/home_card_${level - 1}${isFaint ? "_disabled" : ""}.png`)}
    width={size}
    height={size}
  />
);
