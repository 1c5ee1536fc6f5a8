/*
 * Builds the downloadable zip of each game and serves it over HTTP. Pages, styles, the script and
 * fetched pictures go into one archive, whose name carries a hash of its bytes. `loadGamePackage`
 * and the route share one map of packages, so a game is packed at its first use and then kept in
 * memory.
 */
import { createHash } from "node:crypto";
import { strToU8, zipSync } from "fflate";
import pictures from "../../pages/duel/pictures.json";
import { httpApp } from "../../server/httpApp";
import { Refusal } from "../../world/Refusal";

/**
 * Loaded only when a game is packed, unlike the texts below, which are there from the start.
 */
const scripts = import.meta.glob<string>("../../pages/duel/*/page.ts", { query: "?bundled", import: "default" });
const texts = import.meta.glob<string>("../../pages/duel/**/*.{html,css}", {
  query: "?raw",
  import: "default",
  eager: true,
});

/** The folder of each game, by its id. */
const folders: Record<string, string> = { 2: "darts", 4: "five" };

interface Package {
  zip: string;
  pathName: string;
  bytes: Uint8Array<ArrayBuffer>;
}

async function pack(folder: string): Promise<Package> {
  const made = Object.entries(pictures).map(async ([name, address]) => {
    const bytes = await (await fetch(address)).arrayBuffer();
    return [`${folder}/${name}`, new Uint8Array(bytes)] as const;
  });
  const files = {
    // Uses "./" and "@1" in names, as packages of other services do.
    [`${folder}/boot.html`]: strToU8(texts["../../pages/duel/boot.html"] ?? ""),
    [`${folder}/table.css`]: strToU8(texts["../../pages/duel/table.css"] ?? ""),
    [`${folder}/page.css`]: strToU8(texts[`../../pages/duel/${folder}/page.css`] ?? ""),
    [`./${folder}/page@1.js`]: strToU8((await scripts[`../../pages/duel/${folder}/page.ts`]?.()) ?? ""),
    ...Object.fromEntries(await Promise.all(made)),
  };
  // The archive stores file times. With the current time instead of a fixed one, equal content
  // would get a new hash, and so a new name, at each packing.
  const bytes = zipSync(files, { mtime: "2020-01-01" }) as Uint8Array<ArrayBuffer>;
  const version = createHash("sha256").update(bytes).digest("hex").slice(0, 12);
  return { zip: `${folder}-${version}`, pathName: folder, bytes };
}

/**
 * Holds promises, not finished packages, so that calls during the first packing share its work.
 */
const packed = new Map<string, Promise<Package>>();

/** The package of a game. Phones cache it forever, so its name changes with its content. */
export function loadGamePackage(gid: string): Promise<Package> {
  const folder = folders[gid];
  if (!folder) throw new Refusal("游戏已下架");
  const known = packed.get(gid) ?? pack(folder);
  packed.set(gid, known);
  return known;
}

httpApp.get("/game./game/:file{[\\w-]+\\.zip}", async (c) => {
  // A name contains a hash that is known only after packing, so all games are packed before the
  // names are compared. A name with an outdated hash matches none and gets a 404.
  const all = await Promise.all(Object.keys(folders).map(loadGamePackage));
  const found = all.find(({ zip }) => `${zip}.zip` === c.req.param("file"));
  if (!found) return c.notFound();
  return c.body(found.bytes, 200, { "content-type": "application/zip", "content-length": `${found.bytes.length}` });
});
