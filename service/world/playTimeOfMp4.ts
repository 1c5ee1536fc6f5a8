import { mp4BoxesIn } from "../../wire/mp4BoxesIn";

/** More than any recording has. Reading millions would block the service. */
const maxBoxes = 10_000;
const opened = new Set(["moov", "trak", "mdia", "minf", "stbl", "mvex", "moof", "traf"]);

/** The play time of the longest track, in seconds. Live recordings list their samples in fragments, other files in one table. */
export function playTimeOfMp4(bytes: Buffer): number {
  const tracks = new Map<number, { ticks: number; aSecond: number; usual: number }>();
  const trackOf = (id: number) => {
    const track = tracks.get(id) ?? { ticks: 0, aSecond: 1, usual: 0 };
    tracks.set(id, track);
    return track;
  };
  let track = trackOf(0);
  const number = (at: number) => bytes.readUInt32BE(at);
  /** Skips the dates of a header, which are longer in version 1. */
  const behindDates = (at: number) => at + (bytes[at] === 1 ? 20 : 12);

  const readers: Record<string, (at: number, end: number) => void> = {
    tkhd: (at) => (track = trackOf(number(behindDates(at)))),
    mdhd: (at) => (track.aSecond = number(behindDates(at))),
    stts(at, end) {
      for (let row = at + 8; row < end; row += 8) track.ticks += number(row) * number(row + 4);
    },
    trex: (at) => (trackOf(number(at + 4)).usual = number(at + 12)),
    tfhd(at) {
      track = trackOf(number(at + 4));
      const flags = number(at);
      if (flags & 8) track.usual = number(at + 8 + (flags & 1 ? 8 : 0) + (flags & 2 ? 4 : 0));
    },
    trun(at, end) {
      const [flags, count] = [number(at), number(at + 4)];
      const row = 4 * [0x100, 0x200, 0x400, 0x800].filter((flag) => flags & flag).length;
      const first = at + 8 + (flags & 1 ? 4 : 0) + (flags & 4 ? 4 : 0);
      if (flags & 0x100)
        for (let place = first; place < Math.min(end, first + row * count); place += row) track.ticks += number(place);
      else track.ticks += count * track.usual;
    },
  };
  let seen = 0;
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  function read(from: number, until: number) {
    for (const { type, inside, end } of mp4BoxesIn(view, from, until)) {
      if (seen++ > maxBoxes) return;
      if (opened.has(type)) read(inside, end);
      else readers[type]?.(inside, end);
    }
  }
  read(0, bytes.length);
  return Math.max(...[...tracks.values()].map(({ ticks, aSecond }) => ticks / aSecond));
}
