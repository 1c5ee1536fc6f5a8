import type { Serial } from "../../../wire/requestSchema";
import { toInt, toObject, toSerial, toText } from "../read";

/** A short video, as the feed and profiles show it. */
export interface VideoInfo {
  vid: Serial;
  uid: number;
  /** The paths of video and cover in the object storage. */
  path: string;
  cover: string;
  width: number;
  height: number;
  /** The author's name and picture. */
  name: string;
  icon: string;
  /** The number of views, as text from the service. */
  viewNum: string;
}

/** Shared by the small cover and the large video, so that one animates into the other. */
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
