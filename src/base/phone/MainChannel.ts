import type { MetadataKey } from "../../device/Channels";
import { type ChannelCall, MethodChannel, type MethodName } from "../../device/channel";
import { offerFile } from "../../device/files";
import { memoizeAsync } from "../../device/memoizeAsync";
import { toBool, toInt, toObject, toText } from "../read";

const channel = new MethodChannel("default_method_channel");
type Method = MethodName<"default_method_channel">;
const text = async <Name extends Method>(...call: ChannelCall<"default_method_channel", Name>) =>
  toText(await channel.invokeMethod(...call));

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

/** The native shell of a phone app, or `device/appShell.ts` in a browser. */
export const MainChannel = {
  /** Whether the app can go to the background by itself. A web page cannot. */
  canGoHome: () => channel.has("backToHome"),
  backToHome: () => channel.invokeMethod("backToHome"),
  getDeviceId: () => text("getDeviceId"),
  getWalleChannel: () => text("getWalleChannel"),
  getMacAddress: () => text("getMacAddress"),
  getMetadata: (key: MetadataKey) => text("getMetadata", key),
  /** Opens a URL outside the app. */
  viewUrl: (url: string) => channel.invokeMethod("android_view_url", url),
  getExternalFilesDir: (type: string) => text("getExternalFilesDir", type),
  getFileMD5: (path: string) => text("getFileMD5", path),
  /**
   * Writes a file for other native methods and returns its path. Files are never deleted, but one with the same `name` is
   * replaced.
   */
  async writeFile(file: Blob, name?: string) {
    const path = await text("writeFile", { file, name });
    offerFile(path, file);
    return path;
  },
  /** Downloads a file in place of an older one. Resolves once it is complete. Missing in browsers. */
  downloadFile: (file: { url: string; path: string; tell(received: number, total: number): void }) =>
    channel.invokeMethod("downloadFile", file),
  goToAppMarket: async (packageName: string) => toBool(await channel.invokeMethod("goToAppMarket", packageName)),
  installApk: (path: string) => channel.invokeMethod("installApk", path),
  getBuildConfig: memoizeAsync(readBuildConfig),
};
