import sharp from "sharp";
import { fromDataUrl } from "../world/fromDataUrl";
import { registerPicture } from "./registerPicture";

const files = import.meta.glob<string>("./emotes/*.webp", { query: "?inline", import: "default" });

export async function movingEmote(name: string): Promise<Buffer> {
  return fromDataUrl((await files[`./emotes/${name}.webp`]?.()) ?? "");
}

/** Moving pictures, named as the rooms' emotes are; what is drawn by lot has one for each result. */
registerPicture(/^static\/emote_new\/(?:small\/)?(\w+)\.(gif|png)$/, async (name = "", kind) => {
  const bytes = await movingEmote(name);
  return kind === "png" && bytes.length ? still(name, bytes) : bytes;
});

const telling = ["sweat_new", "surprise_new", "retch_new"];

/** On its way it shows best what it is, since some begin small; a few say it at once. */
async function still(name: string, bytes: Buffer) {
  const { pages = 1 } = await sharp(bytes).metadata();
  return sharp(bytes, { page: telling.includes(name) ? 0 : Math.floor(pages / 2) })
    .png()
    .toBuffer();
}
