import { MainChannel } from "../../base/phone/MainChannel";
import { platform } from "../../base/phone/platform";
import { toDataUrl } from "../../device/im/media";
import { Rongcloud } from "./Rongcloud";

/** Engines take bare Base64 on iOS, elsewhere the path of a file. What came with a message they have given in that form. */
const asTaken = async (voice: Blob) =>
  platform === "ios" ? ((await toDataUrl(voice)).split(",")[1] ?? "") : MainChannel.writeFile(voice, "voice");

/** From its beginning, in place of the one before. */
export async function playVoice(voice: Blob | string) {
  const sound = typeof voice === "string" ? voice : await asTaken(voice);
  Rongcloud.stopPlayVoice().catch(() => {});
  await Rongcloud.startPlayVoice(sound);
}
