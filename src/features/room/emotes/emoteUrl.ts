import { storageUrl } from "../../../base/media/imageUrl";
import { toList, toText } from "../../../base/read";

/** Their pictures show what was drawn. */
const drawn = ["dice", "stone", "stone_new", "rand", "rand_new", "coin", "coin_new"];

/** The moving picture of an emote, as its line in the chat names it. */
export function emoteUrl({ emote, emote_data }: Record<string, unknown>): string | undefined {
  const name = toText(emote);
  const result = toText(toList(emote_data)[0]);
  if (!name || name === "card" || (drawn.includes(name) && !result)) return undefined;
  const file = storageUrl(`static/emote_new/${name}${drawn.includes(name) ? `_${result}` : ""}.gif`);
  return `${file}?version=7&x-oss-process=image/resize,m_fixed,w=200,h_200`;
}
