import { systemAccountPicture } from "../../kit/people/systemAccountPicture";
import type { Conversation } from "../../link/im/Conversation";
import { R } from "./R";

/** The icon of a service account, or of the row for all strangers. */
export const systemIconOf = (type: Conversation["type"], uid: number) =>
  type === "hi" ? R.imagePath("message/chat_hi.svg") : type === "private" ? systemAccountPicture(uid) : undefined;
