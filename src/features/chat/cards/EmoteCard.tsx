import { observer } from "mobx-react-lite";
import { type EmoteExtra, emoteKinds } from "../../../../wire/cards";
import type { UnknownFields } from "../../../../wire/replies";
import { eventCenter } from "../../../base/events";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { oneOf, toInt, toText } from "../../../base/read";
import { Loading } from "../../../kit/loading/Loading";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { GifRemote } from "../../../kit/pictures/GifRemote";
import type { MessageContent } from "../../../link/im/MessageContent";
import { emoteUrl } from "../emotes/emoteUrl";
import { emoteNames } from "../emotes/tables";

interface Emote {
  key: string;
  url: string;
  width: number | string;
  height: number | undefined;
}

/** Limits the size that a sender gives, so that no emote fills the receiver's screen. */
const sizeOf = (value: unknown) => Math.min(200, Math.max(0, toInt(value)));
/** The width and the greatest height of a custom picture. A higher one is cropped to its middle, as photos are. */
const [own, highest] = ["50cqw", "75cqw"];
/** URL parameters with which the storage shrinks animated emotes. */
const small = "?x-oss-process=image/resize,m_fixed,w_150,h_150";
const moves = (key: string) => /\.gif$/i.test(key);

export function read({ type, icon, width, height }: UnknownFields<EmoteExtra>): Emote | undefined {
  const key = toText(icon);
  const isOwn = oneOf(emoteKinds, type) === "custom" && !key.startsWith("magic.");
  const url = isOwn ? trustedImageUrl(key) : emoteUrl(key);
  if (!url) return undefined;
  if (isOwn) return { key, url, width: own, height: undefined };
  const [wide, high] = [sizeOf(width) || 50, sizeOf(height)];
  if (!moves(key)) return { key, url, width: wide, height: high || wide };
  return { key, url, width: wide / 2, height: (high || wide) / 2 }; // animated emotes are shown at half the given size
}

export const View = observer(function EmoteCard({
  data: { key, url, width, height },
  message,
}: {
  data: Emote;
  message: MessageContent;
}) {
  const label = emoteNames.get(key) ?? message.content;
  if (height === undefined)
    return (
      <span
        role="img"
        aria-label={label}
        style={{ display: "grid", alignContent: "center", maxHeight: highest, overflow: "clip" }}
      >
        <CachedNetworkImage imageUrl={url} width={width} height="auto" errorWidget={message.content} />
      </span>
    );
  const box = { display: "block", width, height, overflow: "clip" };
  const picture = moves(key) ? (
    <span style={box}>
      <GifRemote uri={url + small} loop errorWidget={message.content} />
    </span>
  ) : (
    <CachedNetworkImage
      imageUrl={url}
      width={width}
      height={height}
      fit="contain"
      placeholder={
        <span style={box}>
          <Loading />
        </span>
      }
      errorWidget={message.content}
    />
  );
  if (!key.startsWith("magic."))
    return (
      <span role="img" aria-label={label} style={{ display: "block" }}>
        {picture}
      </span>
    );
  return (
    <button
      type="button"
      aria-label={label}
      style={{ display: "block" }}
      onClick={() => eventCenter.emit("UserChat.PlayEmoji", key)}
    >
      {picture}
    </button>
  );
});
