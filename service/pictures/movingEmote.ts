import sharp from "sharp";
import { fromDataUrl } from "../world/fromDataUrl";
import { registerPicture } from "./registerPicture";

const files = import.meta.glob<string>("./emotes/*.webp", { query: "?inline", import: "default" });

export async function movingEmote(name: string): Promise<Buffer> {
  return fromDataUrl((await files[`./emotes/${name}.webp`]?.()) ?? "");
}

/** Animated emotes, named as in rooms. Those with a random result have a picture for each. */
registerPicture(/^static\/emote_new\/(?:small\/)?(\w+)\.(gif|png)$/, async (name = "", kind) => {
  const bytes = await movingEmote(name);
  return kind === "png" && bytes.length ? still(name, bytes) : bytes;
});

const telling = ["sweat_new", "surprise_new", "retch_new"];

/** A still picture of an emote: its middle frame, as some begin small. A few are clearest in their first one. */
async function still(name: string, bytes: Buffer) {
  const { pages = 1 } = await sharp(bytes).metadata();
  return sharp(bytes, { page: telling.includes(name) ? 0 : Math.floor(pages / 2) })
    .png()
    .toBuffer();
}
