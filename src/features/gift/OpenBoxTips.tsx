import { getManager } from "../../base/managers";
import { storageUrl } from "../../base/media/imageUrl";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import css from "./OpenBoxTips.module.css";
import { R } from "./R";

/** The best prize of a box, with a link to the list of lucky winners. `image`: a path in the storage. */
export const OpenBoxTips = ({ image }: { image: string }) => (
  <p className={css.tips}>
    {R.string("gift_open_box_tips")}
    <CachedNetworkImage imageUrl={storageUrl(image)} width={28} fit="contain" />
    <button type="button" className={css.lucky} onClick={() => getManager("rank").showRank("lucky")}>
      {R.string("lucky_oder")}
      <Picture src={R.imagePath("ic_next.svg")} width={16} color="text-2" />
    </button>
  </p>
);
