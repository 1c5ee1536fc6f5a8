import { boxGrades } from "../../../../wire/gifts";
import { oneOf, toInt, toObject, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";
import { readKeyCoupons } from "../../../kit/bag/readKeyCoupons";

export type BoxDetail = Awaited<ReturnType<typeof loadBox>>;

const usual = 3 * 3600;

/** `cid` is that of a box or of its key. */
export async function loadBox(cid: number, signal: AbortSignal) {
  const reply = await askReply("account/boxdetail", { query: { cid }, signal });
  const { image, name } = toObject(reply.data);
  const luck = toObject(reply.screen);
  const seconds = toInt(reply.next_refresh_seconds);
  return {
    /** The best prize that may come out now. It changes after `seconds`. */
    prize: { image: toText(image), name: toText(name) },
    seconds: seconds > 0 ? seconds : usual,
    most: toInt(reply.maxNum),
    boxes: toInt(reply.boxNum),
    keys: toInt(reply.keyNum),
    /** The latest prize of any user. */
    luck: {
      icon: toText(luck.icon),
      name: toText(luck.name),
      opened: toText(luck.open_num),
      type: oneOf(boxGrades, luck.type, "copper"),
      image: toText(luck.cimage),
      count: toInt(luck.cnum, 1),
      time: toText(luck.time),
    },
    coupons: readKeyCoupons(reply.coupons),
  };
}
