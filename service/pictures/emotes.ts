import { drawing } from "./drawing";

const files = import.meta.glob<string>("./emotes/*.webp", { query: "?inline", import: "default" });

/** Moving pictures, named as the rooms' emotes are; what is drawn by lot has one for each result. */
drawing(/^static\/emote_new\/(?:small\/)?(\w+)\.(?:gif|png)$/, async (name = "") => {
  const address = (await files[`./emotes/${name}.webp`]?.()) ?? "";
  return Buffer.from(address.slice(address.indexOf(",") + 1), "base64");
});
