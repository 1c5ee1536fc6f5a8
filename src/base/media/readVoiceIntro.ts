import { toInt, toText } from "../read";
import { storageUrl } from "./imageUrl";

/** Somebody's voice introduction: "path:15" is a clip of fifteen seconds. Anything else is none, and has no address. */
export function readVoiceIntro(audio: unknown): { audioUrl: string; duration: number } {
  const [path, seconds, ...more] = toText(audio).split(":");
  const duration = more.length ? 0 : toInt(seconds);
  return path && duration > 0 ? { audioUrl: storageUrl(path), duration } : { audioUrl: "", duration: 0 };
}
