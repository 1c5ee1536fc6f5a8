import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { levelPicture } from "../match/looks";
import css from "./GlobalRoomMessage.module.css";
import { PlainNoticeName } from "./NoticeName";
import { R } from "./R";
import { RoomLine } from "./RoomLine";
import type { Notice } from "./readNotice";

export const CoupleNotice = ({ notice }: { notice: Notice }) => {
  const { from, to, level, num, word } = notice;
  return (
    <>
      <span className={css.couple}>
        <Avatar icon={to.icon} size={40} />
        <Avatar icon={from.icon} size={40} />
        <Picture src={levelPicture(level)} width={20} />
      </span>
      <span className={css.facts}>
        <span className={css.names}>
          <span className={css.what}>{R.string("room_congratulations")}</span>
          <PlainNoticeName who={from} />
          <span className={css.what}>{R.string("with")}</span>
          <PlainNoticeName who={to} />
        </span>
        <RoomLine notice={notice}>{word}</RoomLine>
      </span>
      <span className={css.charm}>
        <NumText>{Math.floor(num / 100)}</NumText>
        <Picture src={R.imagePath("charm.png")} width={16} />
      </span>
    </>
  );
};
