import { fromDataUrl } from "../world/fromDataUrl";
import { registerPicture } from "./registerPicture";

const files = import.meta.glob<string>("./clips/*", { query: "?inline", import: "default" });

/** Short videos of some simulated people, with sound, and a cover for each. */
export async function readFilm(path: string): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const address = await files[`./clips/${path.replace("clip/", "")}`]?.();
  return address ? new Uint8Array(fromDataUrl(address)) : undefined;
}

registerPicture(/^clip\/(\d+\.webp)$/, async (name = "") => Buffer.from((await readFilm(name)) ?? []));
