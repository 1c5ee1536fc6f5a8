import { MainChannel } from "../../base/phone/MainChannel";
import { platform } from "../../base/phone/platform";
import { toDataUrl } from "../../device/im/media";
import { Rongcloud } from "./Rongcloud";

/** Converts a sound for the engine: Base64 on iOS, else the path of a file. Received messages already have that form. */
const asTaken = async (voice: Blob) =>
  platform === "ios" ? ((await toDataUrl(voice)).split(",")[1] ?? "") : MainChannel.writeFile(voice, "voice");

/** Plays a voice message from its beginning, and stops the one before. */
export async function playVoice(voice: Blob | string) {
  const sound = typeof voice === "string" ? voice : await asTaken(voice);
  Rongcloud.stopPlayVoice().catch(() => {});
  await Rongcloud.startPlayVoice(sound);
}
