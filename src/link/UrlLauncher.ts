import { MethodChannel } from "../device/channel";

const channel = new MethodChannel("url_launcher");

/** Opens an address outside the app: in the one that it belongs to, or in the phone's browser. */
export const UrlLauncher = {
  canLaunch: async (url: string) => (await channel.invokeMethod("canLaunch", { url })) === true,
  launch: (url: string) => channel.invokeMethod("launch", { url }),
};
