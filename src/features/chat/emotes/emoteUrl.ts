import { storageUrl } from "../../../base/media/imageUrl";

/** The address of an emote's picture: `gif.3.gif` lies in the folder "gif". Undefined for an invalid key. */
export function emoteUrl(key: string): string | undefined {
  const [, folders, file] = /^((?:[\w-]+\.)+)([\w-]+\.\w+)$/.exec(key) ?? [];
  return folders && file && storageUrl(`static/qz/emote/${folders.replaceAll(".", "/")}${file}`);
}
