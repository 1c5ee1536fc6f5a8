import { Gunzip, gzipSync } from "fflate";

export const gzip = (bytes: Uint8Array) => gzipSync(bytes, { level: 9, mtime: 0 });

/** The bytes unpacked at a time, so few that no piece can grow beyond 270 kB. */
const piece = 256;

/** Unpacks data. Throws as soon as it grows beyond `limit`, whatever size the data claims to have. */
export function gunzip(bytes: Uint8Array, limit: number): Uint8Array {
  const parts: Uint8Array[] = [];
  let length = 0;
  let isWhole = false;
  const reader = new Gunzip((part, isLast) => {
    parts.push(part);
    length += part.length;
    isWhole ||= isLast;
  });
  for (let at = 0; at < bytes.length && !isWhole; at += piece) {
    reader.push(bytes.subarray(at, at + piece), at + piece >= bytes.length);
    if (length > limit) throw new RangeError("A drawing is too large");
  }
  if (!isWhole) throw new RangeError("A drawing is cut off");
  const all = new Uint8Array(length);
  let end = 0;
  for (const part of parts) {
    all.set(part, end);
    end += part.length;
  }
  return all;
}
