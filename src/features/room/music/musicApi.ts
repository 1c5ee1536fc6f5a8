import { deployment, withApiPort } from "../../../base/deployment";
import { fromJson, toInt, toItems, toObject, toText } from "../../../base/read";
import { MethodChannel } from "../../../device/channel";
import { crc32 } from "./crc32";

/** A result from the outside music service. */
export interface FoundSong {
  id: number;
  hash: string;
  name: string;
}

/** False in deployments without a service that finds songs. */
export const canSearch = deployment.songSearchAddress !== "";

const channel = new MethodChannel("kugou");
const pages = withApiPort(deployment.songAddress);
const referer = `${pages}/search/index`;
const phone =
  "Mozilla/5.0 (Linux; Android 6.0; Nexus 5 Build/MRA58N) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/71.0.3578.98 Mobile Safari/537.36";

/** Sends the request through the phone app, because browsers do not let a page set headers such as `referer`. */
const ask = async (url: string, headers: Record<string, string>) => toText(await channel.invokeMethod("get", { url, headers }));

/** Reads a search result. Without an id, it gets a checksum of its hash. */
const read = ({ album_audio_id, hash, singername, songname }: Record<string, unknown>): FoundSong => ({
  id: toInt(album_audio_id) || crc32(toText(hash)),
  hash: toText(hash),
  name: `${toText(singername)} - ${toText(songname)}`,
});

export async function searchSongs(keyword: string): Promise<FoundSong[]> {
  const query = `format=jsonp&keyword=${encodeURIComponent(keyword)}&page=1&pagesize=30&showtype=1`;
  const reply = await ask(`${withApiPort(deployment.songSearchAddress)}/api/v3/search/song?${query}`, { referer });
  const { info } = toObject(toObject(fromJson(reply.slice(1, -1))).data);
  if (!Array.isArray(info)) throw new Error(`The search answers ${reply.slice(0, 200)}`);
  return toItems(info, read);
}

/** Loads the address of the song's file. */
export async function loadSongUrl(hash: string): Promise<string> {
  const query = `cmd=playInfo&hash=${encodeURIComponent(hash)}&from=mkugou`;
  const reply = await ask(`${pages}/app/i/getSongInfo.php?${query}`, { referer, "User-Agent": phone });
  const url = toText(toObject(fromJson(reply)).url);
  if (!/^https?:\/\//.test(url)) throw new Error(`No song at ${reply.slice(0, 200)}`);
  return url;
}
