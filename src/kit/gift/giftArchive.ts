import { unzip } from "fflate";
import { storageUrl } from "../../base/media/imageUrl";
import { fromJson, toDouble, toItems, toObject, toText } from "../../base/read";
import { fetchBlob } from "../../device/fetchBlob";

const maxSize = 32 << 20;
const tries = 3;

const addressOf = (id: number) => storageUrl(`static/gift/${id}.zip`);

/** Removes the leading `./` that some archives have in their file names. */
const plain = (name: string) => name.replace(/^(\.\/)+/, "");

/** Unpacks only the named files, so that no other path in an archive can do harm. */
async function unpack(zip: Uint8Array, names: string[]): Promise<Map<string, Uint8Array<ArrayBuffer>>> {
  let room = maxSize;
  const wanted = new Map(names.map((name) => [plain(name), name]));
  const filter = ({ name, originalSize }: { name: string; originalSize: number }) => {
    if (!wanted.has(plain(name))) return false;
    room -= originalSize;
    if (room < 0) throw new Error("A gift's archive is too large");
    return true;
  };
  return new Promise((done, fail) => {
    unzip(zip, { filter }, (error, files) => {
      if (error) fail(error);
      else done(new Map(Object.entries(files).map(([name, body]) => [wanted.get(plain(name)) ?? name, body as never])));
    });
  });
}

interface GiftAnimation {
  /** The animation in the Lottie format, which refers to its pictures by the keys of `images`. */
  data: Record<string, unknown>;
  images: Map<string, Uint8Array<ArrayBuffer>>;
}

const imagePath = (asset: Record<string, unknown>) => toText(asset.u) + toText(asset.p);

/** Whether an animation has a length. One without would never end, and hold up all gifts behind it. */
const canPlay = ({ layers, fr, ip, op }: Record<string, unknown>) =>
  Array.isArray(layers) && toDouble(fr) > 0 && toDouble(op) > toDouble(ip);

async function readAnimation(zip: Uint8Array): Promise<GiftAnimation> {
  const boot = (await unpack(zip, ["boot.json"])).get("boot.json");
  const data = toObject(fromJson(new TextDecoder().decode(boot)));
  if (!canPlay(data)) throw new Error("A gift's archive holds no animation");
  const images = await unpack(zip, toItems(data.assets, imagePath));
  return { data, images };
}

/** The last archives for which the phone had no storage space, by gift id. */
const unstored = new Map<number, Uint8Array<ArrayBuffer>>();
const maxUnstored = 5;

async function store(id: number, zip: Uint8Array<ArrayBuffer>) {
  try {
    await (await caches.open("gifts")).put(addressOf(id), new Response(zip));
    unstored.delete(id);
  } catch (error) {
    console.warn(`The animation of gift ${id} is not stored`, error);
    unstored.set(id, zip);
    for (const oldest of [...unstored.keys()].slice(0, -maxUnstored)) unstored.delete(oldest);
  }
}

async function find(id: number): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const kept = unstored.get(id) ?? (await (await (await caches.open("gifts")).match(addressOf(id)))?.arrayBuffer());
  return kept && new Uint8Array(kept);
}

async function download(id: number, size: number): Promise<boolean> {
  if ((await find(id))?.length === size) return true;
  try {
    const file = await fetchBlob(addressOf(id), { credentials: "omit", cache: "no-store" });
    const zip = new Uint8Array(await file.arrayBuffer());
    if (zip.length !== size) return false;
    await readAnimation(zip);
    await store(id, zip);
    return true;
  } catch (error) {
    console.warn(`The animation of gift ${id} cannot be had`, error);
    return false;
  }
}

const running = new Map<string, Promise<boolean>>();

/** Returns whether the gift can be played. Parallel calls for the same gift share one download. */
function cacheGift(id: number, size: number): Promise<boolean> {
  const key = `${id} ${size}`;
  const answer = running.get(key) ?? download(id, size).finally(() => running.delete(key));
  running.set(key, answer);
  return answer;
}

export async function cacheGiftWithTry(id: number, size: number): Promise<boolean> {
  for (let left = tries; left > 0; left--) if (await cacheGift(id, size)) return true;
  return false;
}

/** Reads a gift that `cacheGiftWithTry` has stored. */
export async function readGiftArchive(id: number): Promise<GiftAnimation> {
  const zip = await find(id);
  if (!zip) throw new Error(`Gift ${id} is not on this device`);
  return readAnimation(zip);
}

/** Puts the unpacked pictures into the animation, so that it loads nothing from the network. */
export function embedImages({ data, images }: GiftAnimation, life: AbortSignal) {
  const assets = (data.assets as Record<string, unknown>[] | undefined)?.map((asset) => {
    if (asset.p === undefined || /^data:image\//.test(toText(asset.p))) return asset;
    const image = images.get(imagePath(asset));
    const url = image ? URL.createObjectURL(new Blob([image], { type: "image/webp" })) : "data:,";
    life.addEventListener("abort", () => URL.revokeObjectURL(url), { once: true });
    return { ...asset, u: "", p: url, e: 1 };
  });
  return { ...data, assets };
}
