import type { Serial } from "../../../wire/requestSchema";
import { toInt, toObject, toSerial, toText } from "../read";

/** One short video, as the feed and profiles show it. */
export interface VideoInfo {
  vid: Serial;
  uid: number;
  /** In the object storage, as its cover. */
  path: string;
  cover: string;
  width: number;
  height: number;
  /** Whose it is. */
  name: string;
  icon: string;
  /** How often it was played, as the service writes it. */
  viewNum: string;
}

/** What a small cover and the large video share, so that one flies to the other. */
export const sharedElementKeyOf = ({ vid }: VideoInfo) => `video/${vid}`;

export function readVideoInfo(value: unknown): VideoInfo {
  const { vid, uid, path, cover, width, height, name, icon, view_num } = toObject(value);
  return {
    vid: toSerial(vid),
    uid: toInt(uid),
    path: toText(path),
    cover: toText(cover),
    width: toInt(width),
    height: toInt(height),
    name: toText(name),
    icon: toText(icon),
    viewNum: toText(view_num),
  };
}
