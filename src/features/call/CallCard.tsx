/*
 * Turns a call message into its card in a chat: `read` extracts the kind of call and its length,
 * and `View` draws them as text with a matching picture.
 */
import { fromJson, toInt, toMap } from "../../base/read";
import { Picture } from "../../kit/pictures/Picture";
import { kindOf } from "../../link/im/cards";
import type { MessageContent } from "../../link/im/MessageContent";
import css from "./CallCard.module.css";
import { R } from "./R";

/** How long it lasted is counted on this device. */
export function read(_: unknown, message: MessageContent) {
  const { ok, duration } = toMap(fromJson(message.inlineExtra));
  // Without a positive `ok` the length stays empty, and the card shows only the general call text.
  return { isVideo: kindOf(message) === "live", lasted: toInt(ok) > 0 ? formatDuration(toInt(duration)) : "" };
}

function formatDuration(seconds: number) {
  // 125 seconds give 2 minutes and 5 seconds; 120 leave out the seconds.
  const [minutes, rest] = [Math.floor(seconds / 60), seconds % 60];
  const parts = [minutes > 0 && `${minutes}${R.string("chat_minute")}`, rest > 0 && `${rest}${R.string("chat_sencond")}`];
  return parts.filter(Boolean).join("");
}

export const View = ({ data: { isVideo, lasted } }: { data: ReturnType<typeof read> }) => (
  <span className={css.call}>
    {`${R.string("chat_call")} ${lasted}`.trim()}
    <Picture src={R.imagePath(isVideo ? "video_small.png" : "phone_small.png")} width={18} />
  </span>
);
