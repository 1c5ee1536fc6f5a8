import { trustedImageUrl } from "../../../../base/media/imageUrl";
import { System } from "../../../../base/phone/System";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import css from "./orders.module.css";

interface Props {
  /** A path in the storage. If empty, the category's own picture is shown. */
  icon: string;
  cid: string;
  size: number;
}

export const CategoryIcon = ({ icon, cid, size }: Props) => (
  <span className={css.category}>
    <CachedNetworkImage
      imageUrl={icon ? trustedImageUrl(icon, "!head150") : `${System.domain}public/static/icon/${encodeURIComponent(cid)}.png`}
      width={size}
    />
  </span>
);
