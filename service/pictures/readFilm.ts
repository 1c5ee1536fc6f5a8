import { fromDataUrl } from "../world/fromDataUrl";
import { registerPicture } from "./registerPicture";

const files = import.meta.glob<string>("./clips/*", { query: "?inline", import: "default" });

/** Reads a short video of a simulated person, or its cover, by its path. Undefined if there is none. */
export async function readFilm(path: string): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const address = await files[`./clips/${path.replace("clip/", "")}`]?.();
  return address ? new Uint8Array(fromDataUrl(address)) : undefined;
}

registerPicture(/^clip\/(\d+\.webp)$/, async (name = "") => Buffer.from((await readFilm(name)) ?? []));
