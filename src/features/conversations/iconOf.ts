import { System } from "../../base/phone/System";
import { R } from "./R";

const pictures: [isOne: (uid: number) => boolean, picture: string][] = [
  [System.isChatOrderNotify, R.imagePath("message/chat_order.svg")],
  [System.isChatSystemNotify, R.imagePath("message/chat_system.svg")],
  [System.isChatNotice, R.imagePath("message/chat_notice.svg")],
  [(uid) => System.isChatService(uid) || System.isChatOnline(uid), R.imagePath("message/chat_service.svg")],
];

/** The house's own accounts have pictures in place of faces, and so have all strangers together. */
export const iconOf = (type: string, uid: number) =>
  type === "hi"
    ? R.imagePath("message/chat_hi.svg")
    : type === "private"
      ? pictures.find(([isOne]) => isOne(uid))?.[1]
      : undefined;
