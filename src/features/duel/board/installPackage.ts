/*
 * Returns the text of a game's start page and sees to it that the package's files are stored with
 * the host. A start page that is already kept ends the work at once; otherwise the archive is
 * downloaded, unpacked in memory and written below `/game/` and the package's name. Progress goes
 * to `show`, and a failure at any stage is logged and replaced by a message for the user.
 */
import { unzip } from "fflate";
import { fetchBlob } from "../../../device/fetchBlob";
import { R } from "../R";
import { type GameFiles, gameOrigin } from "./GameFiles";

export interface InstallProgress {
  text: string;
}

/**
 * 67,108,864 bytes (64 MiB), compared with the sum of the unpacked sizes that the entries declare.
 */
const largest = 64 << 20;

/** Whether a name from the service is safe as a part of a path. */
const isName = (text: string) => /^[\w.-]+$/.test(text) && !/^\.+$/.test(text);

/** The path of an archive's entry in its folder; undefined for folders, and for paths that leave it. */
function placeOf(entry: string): string | undefined {
  // `./five\a.js` becomes `five/a.js`. The slash at the end of a folder's name leaves an empty
  // last part, which rules the folder out.
  const parts = entry.split(/[\\/]/).filter((part) => part !== ".");
  return parts.every((part) => part && !/^\.+$/.test(part)) ? parts.map(encodeURIComponent).join("/") : undefined;
}

const unpack = (zip: Uint8Array) =>
  new Promise<Record<string, Uint8Array>>((done, fail) => {
    let room = largest;
    const filter = ({ name, originalSize }: { name: string; originalSize: number }) => {
      // Counts every entry before its path is judged, so skipped entries use up room, too.
      room -= originalSize;
      if (room < 0) throw new Error("A game's archive is too large");
      return placeOf(name) !== undefined;
    };
    unzip(zip, { filter }, (error, files) => (error ? fail(error) : done(files)));
  });

/**
 * The returned handler always throws, so a `catch` with it changes the error but never turns a
 * failure into a value.
 */
const saying = (text: string) => (error: unknown) => {
  console.warn(text, error);
  throw new Error(text);
};

async function download(zip: string, show: (step: InstallProgress) => void, life: AbortSignal) {
  show({ text: R.string("duel_download") });
  // Without a known total there is no percentage, and the first text stays.
  const count = (received: number, total: number) => {
    if (total > 0) show({ text: R.string("duel_downloading", Math.round((received / total) * 100)) });
  };
  const file = await fetchBlob(`${gameOrigin()}/game/${zip}.zip`, { credentials: "omit", signal: life }, count);
  if (!file.size) throw new Error("An empty archive");
  return new Uint8Array(await file.arrayBuffer());
}

/**
 * Returns a game's start page, downloading the package if needed. The start page is written last, so if it
 * exists the rest does, too.
 */
export async function installPackage(
  host: Pick<GameFiles, "read" | "write">,
  { zip, pathName }: { zip: string; pathName: string },
  show: (step: InstallProgress) => void,
  life: AbortSignal,
): Promise<string> {
  // Checks each part of `pathName` on its own: `h5/five` passes, `a/../../b` does not. This has to
  // come before the names are used in a path or an address.
  if (![zip, ...pathName.split("/")].every(isName)) throw new Error(R.string("duel_cannot_start"));
  const boot = `${pathName}/boot.html`;
  const kept = await host.read(`/game/${zip}/${boot}`).catch(saying(R.string("duel_cannot_start")));
  if (kept) return kept;
  const archive = await download(zip, show, life).catch(saying(R.string("duel_not_downloaded")));
  show({ text: R.string("duel_unpacking") });
  // One function for unpacking and writing, so that all their failures end in the same `catch`.
  const install = async () => {
    const files = new Map(Object.entries(await unpack(archive)).map(([name, body]) => [placeOf(name), body]));
    // The keys are encoded but `boot` is not. They still match, because `isName` admits only
    // characters that encoding leaves alone.
    const start = files.get(boot);
    if (!start?.length) throw new Error("A package without its start page");
    files.delete(boot);
    await Promise.all([...files].map(([place, body]) => host.write(`/game/${zip}/${place}`, body)));
    await host.write(`/game/${zip}/${boot}`, start);
    return new TextDecoder().decode(start);
  };
  return install().catch(saying(R.string("duel_not_unpacked")));
}
