import { mediaContainerOf } from "./mediaContainerOf";
import { playTimeOfMp4 } from "./playTimeOfMp4";
import { bigEndianNumber, readWebmElements } from "./readWebmElements";

/** The play time of a recording in seconds, if it can be read. Counts the samples, because headers may be wrong. */
export function soundDuration(bytes: Uint8Array): number | undefined {
  const container = mediaContainerOf(bytes);
  try {
    return (container && readers[container](Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length))) || undefined;
  } catch {
    return undefined; // the file is incomplete
  }
}

const readers = {
  mp4: playTimeOfMp4,
  webm: playTimeOfWebm,
  /** Reads the number of samples from the last page of an Ogg file. */
  ogg: (bytes: Buffer) => Number(bytes.readBigInt64LE(bytes.lastIndexOf("OggS") + 6)) / 48_000,
};

const [segment, info, cluster, group] = [0x18538067, 0x1549a966, 0x1f43b675, 0xa0];
const [unitOfTime, clusterTime, block, simpleBlock] = [0x2ad7b1, 0xe7, 0xa1, 0xa3];
/** The most WebM blocks that are read (an hour has fewer), and how long one block plays, in seconds. */
const [maxBlocks, blockSeconds] = [200_000, 0.06];

function playTimeOfWebm(bytes: Buffer): number {
  let [last, begin, unit] = [0, 0, 1e6];
  for (const { name, content } of readWebmElements(bytes, new Set([segment, info, cluster, group]), maxBlocks)) {
    if (name === unitOfTime) unit = bigEndianNumber(content);
    if (name === clusterTime) begin = bigEndianNumber(content);
    if (name === block || name === simpleBlock) last = Math.max(last, begin + content.readInt16BE(1));
  }
  return last && (last * unit) / 1e9 + blockSeconds;
}
