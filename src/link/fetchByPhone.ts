import { MainChannel } from "../base/phone/MainChannel";

/** For what lies at a host that lets no page read it. Gives the file's path on the phone; a browser cannot do so. */
export async function fetchByPhone(url: string, name: string, tell = (_received: number, _total: number) => {}) {
  const path = await MainChannel.writeFile(new Blob(), name); // an iPhone's app names no folder for it
  await MainChannel.downloadFile({ url, path, tell });
  return path;
}
