import { MethodChannel } from "../device/channel";

const channel = new MethodChannel("url_launcher");

/** Opens a URL outside the app: in the app that it belongs to, or in the phone's browser. */
export const UrlLauncher = {
  canLaunch: async (url: string) => (await channel.invokeMethod("canLaunch", { url })) === true,
  launch: (url: string) => channel.invokeMethod("launch", { url }),
};
