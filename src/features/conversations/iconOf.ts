import { systemPicture } from "../../kit/people/systemPicture";
import { R } from "./R";

/** All strangers together have one too. */
export const iconOf = (type: string, uid: number) =>
  type === "hi" ? R.imagePath("message/chat_hi.svg") : type === "private" ? systemPicture(uid) : undefined;
