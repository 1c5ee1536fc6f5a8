import { isRandomEmote } from "../../../../wire/randomEmotes";
import { storageUrl } from "../../../base/media/imageUrl";
import { toList, toText } from "../../../base/read";

/** Returns the animation of an emote. For a random one, such as dice, it shows the result. */
export function roomEmoteUrl({ emote, emote_data }: Record<string, unknown>): string | undefined {
  const name = toText(emote);
  const result = toText(toList(emote_data)[0]);
  if (!name || name === "card" || (isRandomEmote(name) && !result)) return undefined;
  const file = storageUrl(`static/emote_new/${name}${isRandomEmote(name) ? `_${result}` : ""}.gif`);
  return `${file}?version=7&x-oss-process=image/resize,m_fixed,w=200,h_200`;
}
