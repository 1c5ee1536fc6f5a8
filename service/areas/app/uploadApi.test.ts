import sharp from "sharp";
import { expect, test, vi } from "vitest";
import type { VideoTicket } from "../../../wire/upload";
import { httpApp } from "../../server/httpApp";
import { createTestUser } from "../../server/testClient";
import "../profile/editApi";
import { lifePhotos } from "../profile/lifePhotos";
import { videosOf } from "../video/videos";
import "./storageApi";
import "./uploadApi";
// Imported here, so that it does not count for a test's time limit.
import "../../pictures";
import "../../pictures/reencodePicture";

const page = "<html><script>alert(1)</script></html>";
const stored = (path: string, headers = {}) => httpApp.request(`http://api.quorin.localhost:8080/storage/${path}`, { headers });

/** A form as phones send it: unquoted names, an empty file name, and no final boundary. */
function phoneForm(file: Uint8Array, hook = "editIcon") {
  const head = `--x\r\nContent-Disposition: form-data; name=hook\r\n\r\n${hook}\r\n--x\r\nContent-Disposition: form-data; filename="image.jpg"\r\nContent-Type: image/jpeg\r\n\r\n`;
  return new Blob([head, new Uint8Array(file), "\r\n--x"], { type: "multipart/form-data; boundary=x" });
}

test("an uploaded picture is encoded again, so that HTML in it is lost", async () => {
  const { ask } = createTestUser();
  const jpeg = await sharp({ create: { width: 1200, height: 600, channels: 3, background: "#9956d4" } })
    .jpeg()
    .toBuffer();
  const { data } = await ask("upload/image/", phoneForm(Buffer.concat([jpeg, Buffer.from(page)])));
  expect(data).toMatchObject({ width: 1080, height: 540 });

  const answer = await stored(`${(data as { name: string }).name}!head150`);
  expect(answer.headers.get("content-type")).toBe("image/webp");
  expect(answer.headers.get("x-content-type-options")).toBe("nosniff");
  expect(await sharp(await answer.arrayBuffer()).metadata()).toMatchObject({ width: 150, height: 150 });

  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="500" height="500"><rect width="9" height="9"/></svg>';
  for (const text of [page, drawing]) {
    expect(await ask("upload/image", phoneForm(Buffer.from(text)))).toMatchObject({ success: false });
  }
});

test("a deleted photo is gone in all sizes, and an avatar with the same content stays", async () => {
  const { me, ask } = createTestUser();
  const jpeg = await sharp({ create: { width: 300, height: 300, channels: 3, background: "#2c7" } })
    .jpeg()
    .toBuffer();
  const upload = async (hook: string) => ((await ask("upload/image/", phoneForm(jpeg, hook))).data as { name: string }).name;
  const [photo, face] = [await upload("editPhoto"), await upload("editIcon")];
  const opens = () => Promise.all([photo, `${photo}!head150`, face].map(async (path) => (await stored(path)).status));
  expect(await opens()).toEqual([200, 200, 200]);
  await ask("photo/delete", new URLSearchParams({ id: `${lifePhotos(me.uid)[0]?.id}` }));
  expect(await opens()).toEqual([404, 404, 200]);
});

/** An animated picture. Each frame has one colour, so that the file stays small. */
function moving(size: number, pages: number) {
  const colors = Buffer.alloc(size * size * pages * 3);
  for (let at = 0; at < pages; at++) colors.fill(at * 8, size * size * 3 * at);
  return sharp(colors, { raw: { width: size, height: size * pages, channels: 3, pageHeight: size } })
    .webp({ effort: 0 })
    .toBuffer();
}

test("an animated picture is made smaller, and its thumbnail is a still one", async () => {
  vi.spyOn(sharp.prototype, "timeout").mockReturnThis(); // a busy machine would exceed the limit
  const { ask } = createTestUser();
  const upload = async (file: Buffer) => ((await ask("upload/image", phoneForm(file))).data as { name: string }).name;
  const sizeOf = async (path: string) => {
    const { width, pages } = await sharp(await (await stored(path)).arrayBuffer()).metadata();
    return [width, pages];
  };
  const gif = await moving(1200, 2);
  const light = await upload(gif);
  expect([await sizeOf(light), await sizeOf(`${light}!head150`), await sizeOf(`${light}!w151`)]).toEqual([
    [1080, 2],
    [150, undefined],
    [375, undefined], // only sizes that clients use are painted
  ]);
  expect(await sizeOf(await upload(await moving(800, 20)))).toEqual([707, 20]); // smaller, because phones decode all frames
  expect(await sizeOf(await upload(Buffer.concat([gif, Buffer.alloc(3 << 20)])))).toEqual([1080, undefined]);
});

test("animated pictures do not delay other users' photos", async () => {
  const [film, photo] = await Promise.all([moving(800, 20), moving(100, 1)]);
  const done: Buffer[] = [];
  const send = async (file: Buffer) => {
    await createTestUser().ask("upload/image", phoneForm(file));
    done.push(file);
  };
  await Promise.all([film, film, photo].map(send));
  expect(done.indexOf(photo)).toBe(0);
});

const latin1 = (text: string) => Buffer.from(text, "latin1");
const chunk = (name: string, ...parts: Buffer[]) => {
  const size = Buffer.alloc(4);
  size.writeUInt32LE(Buffer.concat(parts).length);
  return Buffer.concat([latin1(name), size, ...parts]);
};

/** A GIF on a canvas of 50 × 50, with frames of one pixel. */
const gifOf = (frames: number) =>
  Buffer.concat([
    latin1("GIF89a\x32\0\x32\0\x80\0\0\0\0\0\xff\xff\xff"),
    ...Array(frames).fill(latin1("!\xf9\x04\0\x05\0\0\0,\0\0\0\0\x01\0\x01\0\0\x02\x02D\x01\0")),
    latin1(";"),
  ]);

/** A WebP picture whose first frame claims to contain all others. */
async function webpOf(frames: number) {
  const point = (await moving(1, 1)).subarray(12);
  const frame = chunk("ANMF", Buffer.alloc(16, "\0\0\0\0\0\0\0\0\0\0\0\0\x0a\0\0\0"), point);
  const all = Buffer.concat(Array(frames).fill(frame));
  all.writeUInt32LE(all.length - 8, 4);
  return chunk("RIFF", latin1("WEBP"), chunk("VP8X", latin1("\x02".padEnd(10, "\0"))), chunk("ANIM", Buffer.alloc(6)), all);
}

const square = () => sharp({ create: { width: 50, height: 50, channels: 3, background: "#2c7" } });

async function jpegOf(segments: number) {
  const jpeg = await square().jpeg().toBuffer();
  return Buffer.concat([jpeg.subarray(0, 2), Buffer.alloc(segments * 4, latin1("\xff\xe1\0\x02")), jpeg.subarray(2)]);
}

test.each([
  ["a GIF", gifOf, 200, 20_000],
  ["a WebP", webpOf, 200, 60_000],
  ["a JPEG", jpegOf, 200, 60_000],
])("%s with too many frames or segments is refused", async (_, fileOf, usual, many) => {
  const { ask } = createTestUser();
  expect(await ask("upload/image", phoneForm(await fileOf(usual)))).toMatchObject({ success: true });
  const answer = await ask("upload/image", phoneForm(await fileOf(many)));
  expect(answer).toMatchObject({ success: false, msg: "这张图片无法处理，请换一张" });
});

test.each(["tiff", "avif"] as const)("a %s, which no phone sends, is refused", async (format) => {
  const file = await square().toFormat(format).toBuffer();
  expect(await createTestUser().ask("upload/image", phoneForm(file))).toMatchObject({ msg: "图片无法识别，请换一张" });
});

test("many requests for unknown users' pictures do not delay that of a real one", async () => {
  const { me } = createTestUser();
  const seen: number[] = [];
  const see = async (uid: number) => {
    await stored(`face/f${uid}.webp!head100`);
    seen.push(uid);
  };
  await Promise.all([...Array.from({ length: 10 }, (_, at) => 900_000_000 + at), me.uid].map(see));
  expect(seen.at(-1)).not.toBe(me.uid);
});

/** A video with a track of 112 × 80 pixels. */
const film = (content: string) => `0000ftyp\0\0\0\x18tkhd\0\0\0\0\0\0\0\0\0p\0\0\0P\0\0${content}`;

async function sendFilm({ host, params }: VideoTicket, content: string) {
  const form = new FormData();
  for (const [name, value] of Object.entries(params)) form.append(name, name === "key" ? `${value}.mov` : value);
  form.append("file", new Blob([content]), "image.mov");
  return (await httpApp.request(host, { method: "POST", body: form })).json();
}

test("a user can upload at most 10 videos an hour", async () => {
  const { me, ask } = createTestUser();
  const answers = Array.from({ length: 12 }, (_, at) => ask("upload/videoToken", new URLSearchParams({ uuid: `${at}` })));
  for (const [at, { data }] of (await Promise.all(answers)).entries()) await sendFilm(data, film(`${at}`));
  expect(videosOf(me.uid, me)).toHaveLength(10);
});

test("a video without a valid ticket is refused before it has arrived", async () => {
  const fields = ["key", "ticket"].map((name) => `--x\r\nContent-Disposition: form-data; name="${name}"\r\n\r\nnone\r\n`);
  const begun = `${fields.join("")}--x\r\nContent-Disposition: form-data; name="file"; filename="image.mov"\r\n\r\n0000ftypqt`;
  const body = new ReadableStream({ start: (film) => film.enqueue(new TextEncoder().encode(begun.padEnd(2000))) }); // never ends
  const headers = { "content-type": "multipart/form-data; boundary=x", "content-length": "3000000" };
  const question = { method: "POST", headers, body, duplex: "half" };
  const answer = await httpApp.request("http://api.quorin.localhost:8080/storage/upload", question as RequestInit);
  expect(await answer.json()).toMatchObject({ success: false, msg: "上传凭证已失效，请重试" });
});

test("a ticket allows one video, which is served in ranges", async () => {
  const { me, ask } = createTestUser();
  const ticket: VideoTicket = (await ask("upload/videoToken", new URLSearchParams({ hook: "video", uuid: "0f" }))).data;
  const { params } = ticket;
  const send = (content: string) => sendFilm(ticket, content);
  for (const none of [page, "0000ftypqt  rubbish"]) expect(await send(none)).toMatchObject({ success: false });
  expect(await send(film("0123456789"))).toMatchObject({ success: true });
  expect(await send(film("0123456789"))).toMatchObject({ success: false });

  const path = `${params.key}.mov`;
  const piece = await stored(path, { range: "bytes=32-34" });
  expect([piece.status, piece.headers.get("content-range"), await piece.text()]).toEqual([206, "bytes 32-34/42", "012"]);
  expect(await (await stored(path, { range: "bytes=-3" })).text()).toBe("789");
  expect((await stored(path, { range: "bytes=99-" })).status).toBe(416);
  const asPicture = await Promise.all([stored(path, { "sec-fetch-dest": "image" }), stored(`${path}!head150`)]);
  expect(asPicture.map(({ status }) => status)).toEqual([404, 404]);

  const again = (await ask("upload/videoToken", new URLSearchParams({ uuid: "0f" }))).data as { params: object };
  Object.assign(params, again.params);
  expect(await send(film("another one"))).toMatchObject({ success: true });
  expect(await (await stored(path)).text()).toBe(film("0123456789")); // a video that others can see is never replaced

  const later = (await ask("upload/videoToken", new URLSearchParams({ uuid: "1f" }))).data as { params: object };
  Object.assign(params, later.params);
  const films = () => videosOf(me.uid, me).length;
  const before = films();
  expect([await send(film("0123456789")), films()]).toMatchObject([{ success: true }, before]); // the first response got lost
});
