import { MethodChannel } from "../../device/channel";
import { offerFile } from "../../device/files";
import { memoizeAsync } from "../../device/memoizeAsync";
import { toBool, toInt, toObject, toText } from "../read";

const channel = new MethodChannel("default_method_channel");
const text = async (method: string, argument?: unknown) => toText(await channel.invokeMethod(method, argument));

interface BuildConfig {
  DEBUG: boolean;
  APPLICATION_ID: string;
  BUILD_TYPE: string;
  FLAVOR: string;
  VERSION_CODE: number;
  VERSION_NAME: string;
}

async function readBuildConfig(): Promise<BuildConfig> {
  const config = toObject(await channel.invokeMethod("getBuildConfig"));
  return {
    DEBUG: toBool(config.DEBUG),
    APPLICATION_ID: toText(config.APPLICATION_ID),
    BUILD_TYPE: toText(config.BUILD_TYPE),
    FLAVOR: toText(config.FLAVOR),
    VERSION_CODE: toInt(config.VERSION_CODE),
    VERSION_NAME: toText(config.VERSION_NAME),
  };
}

/** The host application: on a phone its native shell, in a browser our own side in `device/host.ts`. */
export const MainChannel = {
  /** A page cannot send its browser away. */
  canGoHome: () => channel.has("backToHome"),
  backToHome: () => channel.invokeMethod("backToHome"),
  getDeviceId: () => text("getDeviceId"),
  getWalleChannel: () => text("getWalleChannel"),
  getMacAddress: () => text("getMacAddress"),
  getMetadata: (key: string) => text("getMetadata", key),
  /** Opens a web address outside the app. */
  viewUrl: (url: string) => channel.invokeMethod("android_view_url", url),
  getExternalFilesDir: (type: string) => text("getExternalFilesDir", type),
  getFileMD5: (path: string) => text("getFileMD5", path),
  /** Where other native methods find a file of the page. One of the same `name` takes the last one's place: nobody says when a file may go. */
  async writeFile(file: Blob, name?: string) {
    const path = await text("writeFile", { file, name });
    offerFile(path, file);
    return path;
  },
  /** Done when the whole file is there, in place of an older one. A browser has no such place. */
  downloadFile: (file: { url: string; path: string; tell(received: number, total: number): void }) =>
    channel.invokeMethod("downloadFile", file),
  goToAppMarket: async (packageName: string) => toBool(await channel.invokeMethod("goToAppMarket", packageName)),
  installApk: (path: string) => channel.invokeMethod("installApk", path),
  getBuildConfig: memoizeAsync(readBuildConfig),
};
