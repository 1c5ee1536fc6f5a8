import { MethodChannel } from "../device/channel";
import type { SongServerListeners } from "../device/songServer";

const channel = new MethodChannel("song_server");
/** The port of a phone app's own server. The browser's side does not need it. */
const port = 7078;

/** Receives songs that other devices upload, from `start` to `stop`. */
export const SongServer = {
  start: (ears: SongServerListeners) => channel.invokeMethod("start", { port, ...ears }),
  stop: () => channel.invokeMethod("stop"),
};
