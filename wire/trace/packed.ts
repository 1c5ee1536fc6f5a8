import type { Segment, Trace } from "./Trace";

/** The sizes in bytes of the second format, which is big-endian: a header, a header for each segment, then the points. */
const sizes = { trace: 6, segment: 7, point: 4 };

/** The lowest bits of a rounded number. No value here is negative. */
const low = (value: number, bits: number) => Math.round(value) & (2 ** bits - 1);

export function packTrace({ size, segments = [] }: Trace): Uint8Array {
  const points = segments.reduce((sum, segment) => sum + segment.points.length, 0);
  const bytes = new Uint8Array(sizes.trace + sizes.segment * segments.length + sizes.point * points);
  const view = new DataView(bytes.buffer);
  view.setUint32(0, (2 << 24) | (low(size?.width ?? 0, 12) << 12) | low(size?.height ?? 0, 12));
  view.setUint16(4, segments.length);
  let at = sizes.trace;
  for (const { op, strokeWidth, color, points } of segments) {
    view.setUint8(at, (op === "draw" ? 0x80 : 0) | low(strokeWidth, 7));
    view.setUint32(at + 1, color);
    view.setUint16(at + 5, points.length);
    at += sizes.segment;
  }
  for (const { points } of segments)
    for (const { start, x, y } of points) {
      view.setUint32(at, (start ? 2 ** 30 : 0) | (low(x, 15) << 15) | low(y, 15));
      at += sizes.point;
    }
  return bytes;
}

/** Reads the second format. A read beyond the end throws, and no memory is reserved for what the data only claims to hold. */
export function unpackTrace(bytes: Uint8Array): Trace {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const version = view.getUint8(0);
  if (version !== 2) throw new Error(`data version[${version}] != 2`);
  const size = view.getUint32(0);
  const count = view.getUint16(4);
  let at = sizes.trace;
  const heads: (Segment & { count: number })[] = [];
  for (; heads.length < count; at += sizes.segment) {
    const pen = view.getUint8(at);
    const op = pen & 0x80 ? "draw" : "erase";
    heads.push({ op, strokeWidth: pen & 0x7f, color: view.getUint32(at + 1), count: view.getUint16(at + 5), points: [] });
  }
  const segments = heads.map(({ count, ...segment }) => {
    for (; segment.points.length < count; at += sizes.point) {
      const point = view.getUint32(at);
      segment.points.push({ start: point >= 2 ** 30, x: (point >>> 15) & 0x7fff, y: point & 0x7fff });
    }
    return segment;
  });
  return { size: { width: (size >>> 12) & 0xfff, height: size & 0xfff }, segments };
}
