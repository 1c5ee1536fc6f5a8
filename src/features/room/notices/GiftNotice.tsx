import { storageUrl } from "../../../base/media/imageUrl";
import { giftPictureUrl } from "../../../kit/gift/giftPictureUrl";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import css from "./GlobalRoomMessage.module.css";
import { NoticeName, PlainNoticeName } from "./NoticeName";
import { R } from "./R";
import { RoomLine } from "./RoomLine";
import type { Notice } from "./readNotice";

/** A gift, or something that a user has won. */
export const GiftNotice = ({ notice }: { notice: Notice }) => (
  <>
    <Avatar icon={notice.from.icon} size={40} />
    <span className={css.facts}>
      <span className={css.names}>
        <NoticeName who={notice.from} />
        <What notice={notice} />
      </span>
      <RoomLine notice={notice} />
    </span>
    <Prize notice={notice} />
  </>
);

function What({ notice: { type, num, boxName, to } }: { notice: Notice }) {
  if (type === "piece") return <span className={css.what}>{R.string("room_get_pieces")}</span>;
  if (type === "box") return <span className={css.what}>{R.string("room_open_boxs_get", num, boxName)}</span>;
  return (
    <>
      <span className={css.what}>{R.string("room_tab_item_package")}</span>
      <PlainNoticeName who={to} />
    </>
  );
}

function Prize({ notice: { type, giftId, giftImage, giftNum, money } }: { notice: Notice }) {
  const own = type === "box" && giftImage;
  const picture = own ? storageUrl(own) : giftId > 0 && giftPictureUrl(giftId);
  return (
    <span className={css.prize}>
      {picture ? (
        <CachedNetworkImage imageUrl={picture} width={44} fit="contain" />
      ) : (
        <Picture src={R.imagePath("package.png")} width={30} />
      )}
      <NumText>{`x ${picture ? giftNum : (money / 100).toFixed(2)}`}</NumText>
    </span>
  );
}
