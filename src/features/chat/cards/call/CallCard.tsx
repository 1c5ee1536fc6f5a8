import { extraKinds } from "../../../../../wire/cards";
import { fromJson, oneOf, toInt, toObject } from "../../../../base/read";
import { Picture } from "../../../../kit/pictures/Picture";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { R } from "../R";
import css from "./CallCard.module.css";

/** Reads a call. Its duration is stored on this device only. */
export function read({ type }: Record<string, unknown>, { inlineExtra }: MessageContent) {
  const { ok, duration } = toObject(fromJson(inlineExtra));
  return { isVideo: oneOf(extraKinds, type) === "live", lasted: toInt(ok) > 0 ? formatDuration(toInt(duration)) : "" };
}

function formatDuration(seconds: number) {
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
