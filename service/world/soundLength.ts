import { containerOf } from "./containerOf";
import { playTimeOfMp4 } from "./playTimeOfMp4";
import { numberInBytes, readWebmElements } from "./readWebmElements";

/**
 * How many seconds a recording plays. Its samples tell: what stands in its head, or beside it, is only what its sender says.
 * Nothing where it cannot be read.
 */
export function soundLength(bytes: Uint8Array): number | undefined {
  const container = containerOf(bytes);
  try {
    return (container && readers[container](Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length))) || undefined;
  } catch {
    return undefined; // it breaks off
  }
}

const readers = {
  mp4: playTimeOfMp4,
  webm: playTimeOfWebm,
  /** Each page tells how much has sounded by then. */
  ogg: (bytes: Buffer) => Number(bytes.readBigInt64LE(bytes.lastIndexOf("OggS") + 6)) / 48_000,
};

const [segment, info, cluster, group] = [0x18538067, 0x1549a966, 0x1f43b675, 0xa0];
const [unitOfTime, clusterTime, block, simpleBlock] = [0x2ad7b1, 0xe7, 0xa1, 0xa3];
/** An hour has fewer pieces of sound. Each plays for a moment, in seconds. */
const [most, moment] = [200_000, 0.06];

function playTimeOfWebm(bytes: Buffer): number {
  let [last, begin, unit] = [0, 0, 1e6];
  for (const { name, content } of readWebmElements(bytes, new Set([segment, info, cluster, group]), most)) {
    if (name === unitOfTime) unit = numberInBytes(content);
    if (name === clusterTime) begin = numberInBytes(content);
    if (name === block || name === simpleBlock) last = Math.max(last, begin + content.readInt16BE(1));
  }
  return last && (last * unit) / 1e9 + moment;
}
