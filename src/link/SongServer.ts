import { MethodChannel } from "../device/channel";
import type { SongEars } from "../device/songServer";

const channel = new MethodChannel("song_server");
/** Where a phone app's own server listens. The browser's side has no need of it. */
const port = 7078;

/** Takes songs that other devices of the network bring, from `start` to `stop`. */
export const SongServer = {
  start: (ears: SongEars) => channel.invokeMethod("start", { port, ...ears }),
  stop: () => channel.invokeMethod("stop"),
};
