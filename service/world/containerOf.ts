/**
 * The container format of a video or recording, by its first bytes, because a name and a type may be wrong. QuickTime counts as
 * MP4, as browsers play it.
 */
export function containerOf(bytes: Uint8Array): "webm" | "ogg" | "mp4" | undefined {
  const head = Buffer.from(bytes.subarray(0, 12)).toString("latin1");
  if (head.startsWith("\x1a\x45\xdf\xa3")) return "webm";
  if (head.startsWith("OggS")) return "ogg";
  return head.slice(4, 8) === "ftyp" ? "mp4" : undefined;
}
