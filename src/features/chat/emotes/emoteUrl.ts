import { storageUrl } from "../../../base/media/imageUrl";

/** The picture of an emote that a message names, moving where its set moves. Anybody may have written the key. */
export function emoteUrl(key: string): string | undefined {
  const [, set, file] = /^(emoji|yellow|gif|magic)\.(\w+\.(?:png|gif))$/.exec(key) ?? [];
  return set && file && storageUrl(`static/qz/emote/${set}/${file}`);
}
