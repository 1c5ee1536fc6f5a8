import { MainChannel } from "../base/phone/MainChannel";

/** Downloads a file that no page may read, and gives its path on the phone. Not possible in a browser. */
export async function fetchByPhone(url: string, name: string, tell = (_received: number, _total: number) => {}) {
  const path = await MainChannel.writeFile(new Blob(), name); // an iPhone app names no folder, so an empty file gives the path
  await MainChannel.downloadFile({ url, path, tell });
  return path;
}
