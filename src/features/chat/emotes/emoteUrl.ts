import { storageUrl } from "../../../base/media/imageUrl";

/** The picture of an emote that a message names: `gif.3.gif` lies in the folder "gif". Anybody may have written the key. */
export function emoteUrl(key: string): string | undefined {
  const [, folders, file] = /^((?:[\w-]+\.)+)([\w-]+\.\w+)$/.exec(key) ?? [];
  return folders && file && storageUrl(`static/qz/emote/${folders.replaceAll(".", "/")}${file}`);
}
