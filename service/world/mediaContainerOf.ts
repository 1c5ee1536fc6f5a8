/** The container format by the first bytes, because a file's name and type may be wrong. QuickTime counts as MP4. */
export function mediaContainerOf(bytes: Uint8Array): "webm" | "ogg" | "mp4" | undefined {
  const head = Buffer.from(bytes.subarray(0, 12)).toString("latin1");
  if (head.startsWith("\x1a\x45\xdf\xa3")) return "webm";
  if (head.startsWith("OggS")) return "ogg";
  return head.slice(4, 8) === "ftyp" ? "mp4" : undefined;
}
