import { MethodChannel } from "../device/channel";
import type { SongEars } from "../device/songServer";

const channel = new MethodChannel("song_server");

/** Takes songs that other devices of the network bring, from `start` to `stop`. */
export const SongServer = {
  start: (ears: SongEars) => channel.invokeMethod("start", { port: 7078, ...ears }),
  stop: () => channel.invokeMethod("stop"),
};
