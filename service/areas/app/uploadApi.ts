import { createHash, randomUUID } from "node:crypto";
import type { UploadedImage, VideoTicket } from "../../../wire/upload";
import { api, sendReply } from "../../server/api";
import { httpApp } from "../../server/httpApp";
import { readUpload } from "../../server/readUpload";
import type { Account } from "../../world/accounts";
import { setWorldTimeout } from "../../world/clock";
import { PendingUpload, storeFile } from "../../world/files";
import { fromDataUrl } from "../../world/fromDataUrl";
import { transaction } from "../../world/kept";
import { mediaContainerOf } from "../../world/mediaContainerOf";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { handleUpload } from "../../world/uploads";
import { videoDimensions } from "../video/videoDimensions";
import { addVideo, hasUploadedVideo, isKnownVideo } from "../video/videos";

/** Names a picture after its content and use, so that deleting a photo keeps an avatar with the same content. */
const nameOf = (bytes: Uint8Array, use: string) => createHash("sha256").update(use).update(bytes).digest("hex").slice(0, 24);

async function keepPicture(source: Uint8Array, by: Account, use = ""): Promise<UploadedImage> {
  const { reencodePicture } = await import("../../pictures/reencodePicture");
  const { data, type, width, height } = await reencodePicture(source, by);
  const name = `upload/${nameOf(data, `${by.uid} ${use}`)}.${type}`;
  await storeFile(name, `image/${type}`, data, by.uid);
  return { name, width, height };
}

api("upload/image", async ({ me, form, files }) => {
  const file = Object.values(files)[0];
  if (!file) throw new Refusal("没有收到图片");
  const image = await keepPicture(file, me, form.hook).catch((error) => {
    throw error instanceof Refusal ? error : new Refusal("图片无法识别，请换一张");
  });
  await transaction(() => handleUpload(form.hook, me, image));
  return image;
});

/** Stores a video's cover, if there is a valid one. */
const keepCover = (address = "", by: Account, film: string) =>
  keepPicture(fromDataUrl(address), by, film).then(
    ({ name }) => ({ cover: name }),
    () => ({}),
  );

/** Limits the number of videos, because everyone sees the newest ones first. */
const films = rateLimit(10, 3_600_000, "上传太频繁了，请稍后再试");

/** Upload tickets. Each allows one video with this path. */
const tickets = new Map<string, { path: string; by: Account }>();

api("upload/videoToken", ({ me, form, origin }): VideoTicket => {
  if (!/^\w{1,64}$/.test(form.uuid)) throw new Refusal("请求有误，请重新打开页面后再试");
  films.check(me.uid);
  const ticket = randomUUID();
  const key = `video/${me.uid}-${form.uuid}`;
  tickets.set(ticket, { path: `${key}.mov`, by: me });
  setWorldTimeout(3_600_000, () => tickets.delete(ticket));
  return { host: `${origin}/storage/upload`, params: { key, ticket, cover: "" } };
});

httpApp.post("/storage/upload", (c) =>
  sendReply(c, async () => {
    const { fields, file } = await readUpload(c.req.raw);
    const ticket = fields.ticket ?? "";
    const { path, by } = tickets.get(ticket) ?? {};
    const late = new Refusal("上传凭证已失效，请重试");
    if (!by || !path || path !== fields.key) throw late;
    const film = new PendingUpload(by.uid);
    try {
      await film.take(file);
      const container = mediaContainerOf(await film.read(0, 12));
      const size = container === "mp4" || container === "webm" ? await videoDimensions(film, container) : undefined;
      if (!size) throw new Refusal("视频格式不支持");
      if (!tickets.delete(ticket)) throw late; // another upload has used the same ticket meanwhile
      // Ignores a repeated upload after a lost response, and never replaces a video that others can see.
      const isThere = () => isKnownVideo(path) || hasUploadedVideo(by, film.digest);
      if (isThere()) return;
      films.take(by.uid);
      await film.keep(path, `video/${container}`);
      const cover = await keepCover(fields.cover, by, path);
      await transaction(() => void (isThere() || addVideo(by, { path, digest: film.digest, ...cover, ...size })));
    } finally {
      await film.drop();
    }
  }),
);
