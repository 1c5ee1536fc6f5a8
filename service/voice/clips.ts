const files = import.meta.glob<string>("./clips/*.opus", { query: "?inline", import: "default" });

export type Clip = "welcome" | "tired" | "song" | "turn" | "funny" | "bye";

/** What simulated people can say: the packets of a short recording, 20 ms each. */
export async function readClip(clip: Clip): Promise<Buffer[]> {
  const address = (await files[`./clips/${clip}.opus`]?.()) ?? "";
  return packetsOf(Buffer.from(address.slice(address.indexOf(",") + 1), "base64"));
}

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
