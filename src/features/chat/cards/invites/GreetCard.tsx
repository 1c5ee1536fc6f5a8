import { observer } from "mobx-react-lite";
import type { GreetExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { getManager } from "../../../../base/managers";
import { trustedImageUrl } from "../../../../base/media/imageUrl";
import { toInt, toText } from "../../../../base/read";
import { CachedNetworkImage } from "../../../../kit/pictures/CachedNetworkImage";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { R } from "../R";
import css from "./invites.module.css";

export const place = "bare";

/** Undefined without a valid picture: the message is then shown as text. */
export const read = ({ pic }: UnknownFields<GreetExtra>) => trustedImageUrl(toText(pic), "!cover750") || undefined;

/** The person to open: in a group the sender, else the other side of the chat. */
const otherSide = ({ conversationType, senderId, targetId }: MessageContent) =>
  toInt(conversationType === "group" ? senderId : targetId);

/** A greeting with a large picture, which opens the other side's profile. */
export const View = observer(function GreetCard({ data: picture, message }: { data: string; message: MessageContent }) {
  return (
    <div className={css.greet}>
      <button
        type="button"
        aria-label={R.string("chat_photo")}
        onClick={() => getManager("personaldata").openImageScreen(otherSide(message))}
      >
        <CachedNetworkImage imageUrl={picture} width={195} />
      </button>
      <p>{message.content}</p>
    </div>
  );
});
