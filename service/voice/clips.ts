import { fromDataUrl } from "../world/fromDataUrl";

const files = import.meta.glob<string>("./clips/*.opus", { query: "?inline", import: "default" });

export type BotClip = "welcome" | "tired" | "song" | "turn" | "funny" | "bye";

/** A recorded phrase of simulated people. */
export async function readRecording(clip: string): Promise<Buffer<ArrayBuffer> | undefined> {
  const address = await files[`./clips/${clip}.opus`]?.();
  return address === undefined ? undefined : fromDataUrl(address);
}

/** The packets of a recording, 20 ms each. */
export const loadVoiceClip = async (clip: BotClip): Promise<Buffer[]> =>
  packetsOf((await readRecording(clip)) ?? Buffer.alloc(0));

/** The packets of an Ogg Opus file, without its two headers. */
function packetsOf(file: Buffer): Buffer[] {
  const packets: Buffer[] = [];
  let open: Buffer[] = [];
  for (let page = 0; page < file.length; ) {
    const sizes = file.subarray(page + 27, page + 27 + file.readUInt8(page + 26));
    let at = page + 27 + sizes.length;
    for (const size of sizes) {
      open.push(file.subarray(at, (at += size)));
      if (size === 255) continue;
      packets.push(Buffer.concat(open));
      open = [];
    }
    page = at;
  }
  return packets.slice(2);
}
