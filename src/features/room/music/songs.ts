import { clock } from "../../../base/clock";
import { LocalStorage } from "../../../base/phone/LocalStorage";
import { MainChannel } from "../../../base/phone/MainChannel";
import { System } from "../../../base/phone/System";
import { toInt, toText } from "../../../base/read";
import { deviceFiles } from "../../../device/files";

/** A song on this phone. */
export interface Music {
  id: number;
  /** The source: "kugou", "local", or "xiami" for old songs. */
  type: string;
  name: string;
  path: string;
}

const read = ({ id, type, name, path }: Record<string, unknown>): Music => ({
  id: toInt(id),
  type: toText(type) || "xiami",
  name: toText(name),
  path: toText(path),
});

export const listSongs = async () => (await LocalStorage.query("select * from music order by dateline desc")).map(read);

export const findSong = async (id: number) => (await LocalStorage.query("select * from music where id = ?", id)).map(read)[0];

const isOurs = ({ path }: Music) => path.startsWith(System.documentsDirectory);

/** The song's file, or its path if the phone app has downloaded it: a page cannot read that file. */
export const loadSongFile = async (song: Music): Promise<Blob | string | undefined> =>
  isOurs(song) ? deviceFiles.read(song.path) : song.path;

/** The name of a downloaded song's file. */
export const songFileName = (id: number) => `${id}.m4a`;

/** Saves the record of a song whose file is there already, or updates it. */
export const saveSong = ({ id, type, name, path }: Music) =>
  LocalStorage.query(
    `insert into music (id, type, name, path, dateline) values (?, ?, ?, ?, ?)
    on conflict (id) do update set type = excluded.type, name = excluded.name, path = excluded.path, dateline = excluded.dateline`,
    id,
    type,
    name,
    path,
    clock.now,
  );

export async function removeSong(song: Music) {
  await LocalStorage.query("delete from music where id = ?", song.id);
  if (isOurs(song)) await deviceFiles.remove(song.path);
  else await MainChannel.writeFile(new Blob(), songFileName(song.id)); // a page can empty the phone's files, but not delete them
}
