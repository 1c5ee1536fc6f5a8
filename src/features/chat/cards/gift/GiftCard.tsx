import { useEffect } from "react";
import type { GiftExtra } from "../../../../../wire/cards";
import { boxGrades } from "../../../../../wire/gifts";
import type { UnknownFields } from "../../../../../wire/replies";
import { eventCenter } from "../../../../base/events";
import { oneOf, toInt, toText } from "../../../../base/read";
import { giftPictureUrl } from "../../../../kit/gift/giftPictureUrl";
import { NumText } from "../../../../kit/marks/NumText";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../../kit/pictures/Picture";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { R } from "../R";
import css from "./gift.module.css";

interface Given {
  id: number;
  name: string;
  count: number;
  /** The grade of the box that the gift came from. */
  box: keyof typeof boxes | undefined;
}

const boxes = { copper: "box_2.png", silver: "box_3.png", gold: "box_4.png" } as const;

export function read({ giftId, giftName, giftNum, boxType }: UnknownFields<GiftExtra>): Given | undefined {
  const id = toInt(giftId);
  return id > 0 ? { id, name: toText(giftName), count: toInt(giftNum, 1), box: oneOf(boxGrades, boxType) } : undefined;
}

/** A gift. Plays when it is first seen, and with each tap. */
export function View({ data: { id, name, count, box }, message }: { data: Given; message: MessageContent }) {
  const play = () => eventCenter.emit("UserChat.PlayGift", message);
  useEffect(() => {
    if (!message.inlineExtra && !message.isPast) play();
  }, [message]);
  return (
    <button type="button" className={css.card} onClick={play}>
      <CachedNetworkImage imageUrl={giftPictureUrl(id)} width={60} fit="contain" />
      <span>
        {name}
        <NumText>x{count}</NumText>
      </span>
      {box && (
        <span className={css.box}>
          <Picture src={R.imagePath(boxes[box])} width={22} />
        </span>
      )}
    </button>
  );
}
