/*
 * Turns an untrusted push into a notice with a fixed set of fields, so that the model and the
 * views can use them without checks of their own. The exported types are derived from what the
 * functions return and follow any change to them.
 */
import * as wire from "../../../../wire/notices";
import type { Untrusted } from "../../../../wire/replies";
import { oneOf, toInt, toObject, toText } from "../../../base/read";

const readPerson = (name: unknown, icon: unknown, vip: unknown, title: unknown) => ({
  name: toText(name),
  icon: toText(icon),
  vip: toInt(vip),
  title: toInt(title),
});
export type NoticePerson = ReturnType<typeof readPerson>;

/** Reads a notice. Each type uses only some of the fields. */
export function readNotice(data: Untrusted<wire.Notice>) {
  // A negative rid such as -3 ends up as 0. NoticesModel.open tests only whether rid is truthy,
  // and would otherwise take it for a room.
  const notice = toObject(data);
  return {
    type: oneOf(wire.noticeTypes, notice.type, "package"),
    from: readPerson(notice.uname, notice.uicon, notice.uvip, notice.utitle),
    to: readPerson(notice.toname, notice.toicon, notice.tovip, notice.totitle),
    /** 0: opens no room. */
    rid: Math.max(0, toInt(notice.rid)),
    roomName: toText(notice.rname),
    giftId: toInt(notice.giftId),
    giftNum: toInt(notice.giftNum),
    giftImage: toText(notice.giftImage),
    /** In cents. */
    money: toInt(notice.money),
    boxName: toText(notice.boxName),
    num: toInt(notice.num),
    level: toInt(notice.level),
    word: toText(notice.word),
  };
}
export type Notice = ReturnType<typeof readNotice>;
