import type { SqlValue } from "@sqlite.org/sqlite-wasm";
import type { Content } from "../../../wire/im";

/** Media lie below the service or are carried along: any other address would tell its sender who reads, and an SVG may paint for ever. */
function mediaAt(path: unknown, service: string): string {
  if (typeof path !== "string") return "";
  if (/^data:(image|audio)\/(?!svg)[\w.+-]+[;,]/i.test(path)) return path;
  return /^\/storage\/im\/[\w.-]+$/.test(path) ? new URL(path, service).href : "";
}

/** What a message holds, as the app shows it. `service`: where that is now. */
export function shownContent(stored: SqlValue | undefined, service: string): Record<string, unknown> {
  const { imageUrl, thumb, uri, ...rest } = JSON.parse(`${stored}`) as Content;
  if (rest.type === "image") return { ...rest, thumb: mediaAt(thumb || imageUrl, service), imageUrl: mediaAt(imageUrl, service) };
  if (rest.type !== "voice") return rest;
  const voice = mediaAt(uri, service);
  return { ...rest, uri: voice, audioData: voice };
}
