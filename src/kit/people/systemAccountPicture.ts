import { System } from "../../base/phone/System";
import { R } from "./R";

const pictures: [isOne: (uid: number) => boolean, picture: string][] = [
  [System.isChatOrderNotify, R.imagePath("message/chat_order.svg")],
  [System.isChatSystemNotify, R.imagePath("message/chat_system.svg")],
  [System.isChatNotice, R.imagePath("message/chat_notice.svg")],
  [(uid) => System.isChatService(uid) || System.isChatOnline(uid), R.imagePath("message/chat_service.svg")],
];

/** The picture of a system account, in place of an avatar. */
export const systemAccountPicture = (uid: number) => pictures.find(([isOne]) => isOne(uid))?.[1];
