import type { SqlValue } from "@sqlite.org/sqlite-wasm";
import type { ImContent } from "../../../wire/im";
import { isSmallPicture } from "../../../wire/isSmallPicture";

/**
 * The URL of a message's media, or "". Refuses other hosts than the service, which would learn who reads the message. Large
 * pictures in data URLs are allowed only if `isOwn`.
 */
function mediaAt(path: unknown, service: string, isOwn: boolean): string {
  if (typeof path !== "string") return "";
  if (/^(data|blob):/.test(path)) return /^data:audio\//.test(path) || isOwn || isSmallPicture(path) ? path : "";
  return /^\/storage\/im\/[\w.-]+$/.test(path) ? new URL(path, service).href : "";
}

/** The content of a message as the app shows it. `service`: its current address. */
export function shownContent(stored: SqlValue | undefined, service: string, isOwn = false): Record<string, unknown> {
  const { imageUrl, thumb, uri, ...rest } = JSON.parse(`${stored}`) as ImContent;
  const at = (path: unknown) => mediaAt(path, service, isOwn);
  if (rest.type === "image") return { ...rest, thumb: at(thumb) || at(imageUrl), imageUrl: at(imageUrl) };
  if (rest.type !== "voice") return rest;
  const voice = at(uri);
  return { ...rest, uri: voice, audioData: voice };
}
