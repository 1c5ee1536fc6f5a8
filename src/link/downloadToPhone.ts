import { MainChannel } from "../base/phone/MainChannel";

/** Downloads a file through the phone app, which CORS does not limit. Returns its path on the phone. */
export async function downloadToPhone(url: string, name: string, tell = (_received: number, _total: number) => {}) {
  // writes an empty file to learn the path, as an iPhone app names no folder
  const path = await MainChannel.writeFile(new Blob(), name);
  await MainChannel.downloadFile({ url, path, tell });
  return path;
}
