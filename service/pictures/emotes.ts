import sharp from "sharp";
import { drawing } from "./drawing";

const files = import.meta.glob<string>("./emotes/*.webp", { query: "?inline", import: "default" });

/** Moving pictures, named as the rooms' emotes are; what is drawn by lot has one for each result. */
drawing(/^static\/emote_new\/(?:small\/)?(\w+)\.(gif|png)$/, async (name = "", kind) => {
  const address = (await files[`./emotes/${name}.webp`]?.()) ?? "";
  const bytes = Buffer.from(address.slice(address.indexOf(",") + 1), "base64");
  return kind === "png" && bytes.length ? still(bytes) : bytes;
});

/** On its way it shows best what it is: some begin small. */
async function still(bytes: Buffer) {
  const { pages = 1 } = await sharp(bytes).metadata();
  return sharp(bytes, { page: Math.floor(pages / 2) })
    .png()
    .toBuffer();
}
