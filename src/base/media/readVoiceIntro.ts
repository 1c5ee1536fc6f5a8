import { toInt, toText } from "../read";
import { storageUrl } from "./imageUrl";

/** Reads a user's voice introduction: "path:15" is a clip of 15 seconds. Anything else has an empty URL. */
export function readVoiceIntro(audio: unknown): { audioUrl: string; duration: number } {
  const [path, seconds, ...more] = toText(audio).split(":");
  const duration = more.length ? 0 : toInt(seconds);
  return path && duration > 0 ? { audioUrl: storageUrl(path), duration } : { audioUrl: "", duration: 0 };
}
