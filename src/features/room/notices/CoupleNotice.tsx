import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { levelPicture } from "../match/looks";
import css from "./GlobalRoomMessage.module.css";
import { R } from "./R";
import { RoomLine } from "./RoomLine";
import type { Notice } from "./readNotice";
import { Who } from "./Who";

/** Two hearts found each other. */
export const CoupleNotice = ({ notice }: { notice: Notice }) => {
  const { from, to, level, num, word } = notice;
  return (
    <>
      <span className={css.couple}>
        <Avatar icon={to.icon} size={44} />
        <Avatar icon={from.icon} size={44} />
        <Picture src={levelPicture(level)} width={20} />
      </span>
      <span className={css.facts}>
        <span className={css.line}>
          {R.string("room_congratulations")}
          <Who who={from} />
        </span>
        <span className={css.line}>
          {R.string("with")}
          <Who who={to} />
          <span className={css.word}>{word}</span>
        </span>
        <RoomLine notice={notice} />
      </span>
      <span className={css.charm}>
        <NumText>{Math.floor(num / 100)}</NumText>
        <Picture src={R.imagePath("charm.png")} width={16} />
      </span>
    </>
  );
};
