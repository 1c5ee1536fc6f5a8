import type { Context } from "hono";
import type { Sharp } from "sharp";
import { httpApp } from "../../server/httpApp";
import { readRecording } from "../../voice/clips";
import { accounts } from "../../world/accounts";
import { readStoredBytes, storedFile } from "../../world/files";

interface Picture {
  bytes: Uint8Array<ArrayBuffer>;
  type: string;
}

// Headers that keep an uploaded file from running as a page of this host.
const harmless = {
  "x-content-type-options": "nosniff",
  "content-security-policy": "default-src 'none'; sandbox",
  "cache-control": "private, max-age=31536000", // shared caches would still serve deleted files
  "accept-ranges": "bytes",
};

httpApp.get("/storage/:path{.+}", async (c) => {
  const isBlurred = c.req.query("x-oss-process")?.includes("image/blur");
  const [path = "", style = isBlurred ? "blur" : ""] = c.req.param("path").split("!");
  const file = storedFile(path);
  const wantsPicture = style || c.req.header("sec-fetch-dest") === "image";
  // Browsers also play a video in an `<img>`, and a user may have sent one as his avatar.
  if (wantsPicture && file && !file.type.startsWith("image/")) return c.notFound();
  if (file && !style) return part(c, file, (start, end) => readStoredBytes(path, start, end));
  const clip = path.endsWith(".webm") && (await (await import("../../pictures/readFilm")).readFilm(path));
  if (clip) return part(c, { type: "video/webm", size: clip.length }, async (start, end) => clip.slice(start, end));
  const voice = await readRecording(/^clip\/(?:\d+\/)?(\w+)\.opus$/.exec(path)?.[1] ?? "");
  if (voice)
    return part(c, { type: "audio/ogg", size: voice.length }, async (start, end) => Uint8Array.from(voice.subarray(start, end)));
  const picture = await painted(path, style);
  return picture ? c.body(picture.bytes, 200, { ...harmless, "content-type": picture.type }) : c.notFound();
});

/** The widths that clients use. Other requests get the next larger one, so that nobody can request endless sizes. */
const sides = [100, 150, 375, 750];

/** `!head150` is a square, "blur" a background for text, every other style only sets the width. */
function knownStyle(asked: string): string {
  const [, shape, side] = /^([a-z]+)(\d{2,4})$/.exec(asked) ?? [];
  if (!side) return asked === "blur" ? asked : "";
  return `${shape === "head" ? shape : "wide"}${sides.find((known) => known >= Number(side)) ?? sides.at(-1)}`;
}

/** Whether a path belongs to an upload, an account or a picture of the app. Pictures of the app have numbers below 10,000. */
function isKnown(path: string) {
  const number = Number(/\d+/.exec(path)?.[0] ?? Number.NaN);
  return storedFile(path) !== undefined || number < 10_000 || accounts.get(number) !== undefined;
}

/**
 * The last painting job of each folder. Pictures are painted one at a time, because clients can request endless made-up names.
 */
const queues = new Map<string, Promise<unknown>>();

function paintInQueue(path: string, style: string) {
  const folder = path.slice(0, path.lastIndexOf("/"));
  const turn = (queues.get(folder) ?? Promise.resolve()).then(() => paint(path, style));
  const end: Promise<unknown> = turn.catch(() => {}).then(() => queues.get(folder) === end && queues.delete(folder));
  queues.set(folder, end);
  return turn;
}

/** The latest painted pictures. */
const paintings = new Map<string, Promise<Picture | undefined>>();
const maxPaintings = 3000;

async function painted(path: string, asked: string): Promise<Picture | undefined> {
  const style = knownStyle(asked);
  // The key changes when the file is deleted, so that its picture is no longer served from the cache.
  const key = `${path}!${style} ${storedFile(path) !== undefined}`;
  const painting = paintings.get(key) ?? (isKnown(path) ? paint : paintInQueue)(path, style);
  paintings.delete(key);
  paintings.set(key, painting);
  if (paintings.size > maxPaintings) paintings.delete(paintings.keys().next().value ?? "");
  const picture = await painting.catch(console.error);
  if (!picture) paintings.delete(key); // the next request tries again
  return picture ?? undefined;
}

async function paint(path: string, style: string): Promise<Picture | undefined> {
  const file = storedFile(path);
  const [{ default: sharp }, { drawPicture }] = await Promise.all([import("sharp"), import("../../pictures")]);
  const source = file ? await readStoredBytes(path, 0, file.size) : await drawPicture(path);
  if (!source?.length) return undefined;
  // animated: resizing would keep only the first frame
  if (!file && path.endsWith(".gif")) return { bytes: new Uint8Array(source), type: "image/webp" };
  if (style === "blur") return encoded(sharp(source).resize(375, 218).blur(14).webp());
  const size = Number(/\d+$/.exec(style)) || undefined;
  const picture = sharp(source).resize(size, style.startsWith("head") ? size : undefined, { withoutEnlargement: true });
  const type = path.endsWith(".jpg") ? "jpeg" : "webp";
  return encoded(picture.toFormat(type, { quality: 82 }), type);
}

const encoded = async (picture: Sharp, type = "webp"): Promise<Picture> => ({
  bytes: new Uint8Array(await picture.toBuffer()),
  type: `image/${type}`,
});

type Read = (start: number, end: number) => Promise<Uint8Array<ArrayBuffer>>;

/** Streams a file in chunks, so that a client that does not read takes up memory for only one. */
function inChunks(start: number, end: number, read: Read) {
  let at = start;
  return new ReadableStream<Uint8Array<ArrayBuffer>>({
    async pull(body) {
      const chunk = await read(at, Math.min(at + (1 << 18), end));
      at += chunk.length;
      if (chunk.length) body.enqueue(chunk);
      if (at >= end || !chunk.length) body.close();
    },
  });
}

/** Answers a request for a file or for a range of it, as players of sound and video send them. */
function part(c: Context, { type, size }: { type: string; size: number }, read: Read) {
  const send = (start: number, end: number, status: 200 | 206, range = {}) =>
    c.body(inChunks(start, end, read), status, {
      ...harmless,
      ...range,
      "content-type": type,
      "content-length": `${end - start}`,
    });
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(c.req.header("range") ?? "") ?? [];
  if (!from && !to) return send(0, size, 200);
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to) + 1, size) : size;
  if (start >= end) return c.body(null, 416, { "content-range": `bytes */${size}` });
  return send(start, end, 206, { "content-range": `bytes ${start}-${end - 1}/${size}` });
}
