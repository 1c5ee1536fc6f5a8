import { keyOrder } from "../base/read";

/** Cache of map keys, by a hash of their bytes, since the same keys come in every frame and row. */
const known: ({ bytes: Uint8Array; text: string } | undefined)[] = new Array(2048);
const strict = new TextDecoder("utf-8", { fatal: true, ignoreBOM: true });
/** Replaces invalid UTF-8 by "\ufffd". */
export const lenientDecoder = new TextDecoder("utf-8", { ignoreBOM: true });

/**
 * Reads MessagePack values one after another; a `RangeError` if the input ends too early. Our own, as rooms push the same keys
 * and Chinese texts all the time: `npm run bench messagepack` compares it with a library.
 */
class Unpacker {
  readonly data: Uint8Array;
  readonly #view: DataView;
  readonly #decoder: TextDecoder;
  offset = 0;

  constructor(data: Uint8Array, decoder: TextDecoder) {
    this.data = data;
    this.#decoder = decoder;
    this.#view = new DataView(data.buffer, data.byteOffset, data.byteLength);
  }

  /** Skips the next `length` bytes and returns their start. */
  #take(length: number): number {
    const from = this.offset;
    if (length > this.data.length - from) throw new RangeError("byteOffset: the input ends before its value does");
    this.offset = from + length;
    return from;
  }

  unpackU8(): number {
    return this.#view.getUint8(this.#take(1));
  }
  unpackU16(): number {
    return this.#view.getUint16(this.#take(2));
  }
  unpackU32(): number {
    return this.#view.getUint32(this.#take(4));
  }
  /** Reads an unsigned integer as a signed one: numbers from 2^63 on become negative. */
  unpackU64(): number | string {
    return this.unpackS64();
  }
  unpackS8(): number {
    return this.#view.getInt8(this.#take(1));
  }
  unpackS16(): number {
    return this.#view.getInt16(this.#take(2));
  }
  unpackS32(): number {
    return this.#view.getInt32(this.#take(4));
  }
  /** Returns a string above the safe integers, as a bigint breaks JSON. Rounds large negative numbers. */
  unpackS64(): number | string {
    const { offset } = this;
    const number = this.unpackS32() * 2 ** 32 + this.unpackU32();
    return number > Number.MAX_SAFE_INTEGER ? `${this.#view.getBigInt64(offset)}` : number;
  }
  unpackFloat32(): number {
    return this.#view.getFloat32(this.#take(4));
  }
  unpackDouble(): number {
    return this.#view.getFloat64(this.#take(8));
  }

  unpackString(length: number): string {
    const from = this.#take(length);
    const end = from + length;
    const { data } = this;
    if (length > 200) return this.#decoder.decode(data.subarray(from, end));
    let text = "";
    for (let at = from; at < end; ) {
      const a = data[at] as number;
      const b = data[at + 1] as number;
      const c = data[at + 2] as number;
      const d = data[at + 3] as number;
      if (at + 4 <= end && (a | b | c | d) < 0x80) {
        text += String.fromCharCode(a, b, c, d);
        at += 4;
      } else if (a < 0x80) {
        text += String.fromCharCode(a);
        at++;
      } else {
        const unit = ((a & 15) << 12) | ((b & 63) << 6) | (c & 63);
        const isOfThree = a >> 4 === 14 && at + 3 <= end && b >> 6 === 2 && c >> 6 === 2 && unit > 0x7ff && unit >> 11 !== 27;
        // Chinese characters are decoded here, other ones and invalid bytes by the browser
        if (!isOfThree) return this.#decoder.decode(data.subarray(from, end));
        text += String.fromCharCode(unit);
        at += 3;
      }
    }
    return text;
  }

  unpackBinary(type: number): Uint8Array {
    const length = type === 0xc4 ? this.unpackU8() : type === 0xc5 ? this.unpackU16() : this.unpackU32();
    const from = this.#take(length);
    return this.data.slice(from, from + length);
  }

  unpackList(length: number): unknown[] {
    this.#expect(length);
    const list: unknown[] = [];
    for (let index = 0; index < length; index++) list.push(this.unpack());
    return list;
  }

  unpackMap(length: number): Record<string, unknown> {
    this.#expect(length * 2);
    const map: Record<string, unknown> = {};
    let order: string[] | undefined;
    for (let index = 0; index < length; index++) {
      const key = this.#unpackKey();
      const value = this.unpack();
      if (order || key.charCodeAt(0) <= 57) (order ??= Object.keys(map)).push(key);
      if (key === "__proto__") Object.defineProperty(map, key, { value, enumerable: true, configurable: true, writable: true });
      else map[key] = value;
    }
    if (order) Object.defineProperty(map, keyOrder, { value: order });
    return map;
  }

  /** Checks a count before anything is read for it. Each value takes at least one byte. */
  #expect(count: number) {
    if (count > this.data.length - this.offset) throw new RangeError("byteOffset: the input ends before its values do");
  }

  #unpackKey(): string {
    const { data, offset } = this;
    const type = data[offset] as number;
    const length = type - 0xa0;
    if (!(length >= 0 && length < 32) || offset + length >= data.length) return `${this.unpack()}`;
    const from = offset + 1;
    let hash = length;
    for (let at = from; at < from + length; at++) hash = (hash * 31 + (data[at] as number)) | 0;
    const place = hash & 2047;
    const key = known[place];
    if (key?.bytes.length === length) {
      let at = 0;
      while (at < length && key.bytes[at] === data[from + at]) at++;
      if (at === length) {
        this.offset = from + length;
        return key.text;
      }
    }
    this.offset = from;
    const text = this.unpackString(length);
    known[place] = { bytes: data.slice(from, from + length), text };
    return text;
  }

  /** Skips an extension and returns null, as the app uses none. */
  #skip(length: number) {
    this.#take(1 + length);
    return null;
  }

  unpack(): unknown {
    const type = this.unpackU8();
    if (type < 0x80) return type;
    if (type < 0x90) return this.unpackMap(type - 0x80);
    if (type < 0xa0) return this.unpackList(type - 0x90);
    if (type < 0xc0) return this.unpackString(type - 0xa0);
    if (type >= 0xe0) return type - 256;
    switch (type) {
      case 0xc2:
        return false;
      case 0xc3:
        return true;
      case 0xc4:
      case 0xc5:
      case 0xc6:
        return this.unpackBinary(type);
      case 0xc7:
        return this.#skip(this.unpackU8());
      case 0xc8:
        return this.#skip(this.unpackU16());
      case 0xc9:
        return this.#skip(this.unpackU32());
      case 0xca:
        return this.unpackFloat32();
      case 0xcb:
        return this.unpackDouble();
      case 0xcc:
        return this.unpackU8();
      case 0xcd:
        return this.unpackU16();
      case 0xce:
        return this.unpackU32();
      case 0xcf:
        return this.unpackU64();
      case 0xd0:
        return this.unpackS8();
      case 0xd1:
        return this.unpackS16();
      case 0xd2:
        return this.unpackS32();
      case 0xd3:
        return this.unpackS64();
      case 0xd9:
        return this.unpackString(this.unpackU8());
      case 0xda:
        return this.unpackString(this.unpackU16());
      case 0xdb:
        return this.unpackString(this.unpackU32());
      case 0xdc:
        return this.unpackList(this.unpackU16());
      case 0xdd:
        return this.unpackList(this.unpackU32());
      case 0xde:
        return this.unpackMap(this.unpackU16());
      case 0xdf:
        return this.unpackMap(this.unpackU32());
      default:
        return type >= 0xd4 ? this.#skip(2 ** (type - 0xd4)) : null;
    }
  }
}

/** Reads the first MessagePack value and ignores the rest. Throws on invalid UTF-8, unless the decoder is `lenientDecoder`. */
export function unpack(input: Uint8Array | number[], decoder = strict): unknown {
  if (!(input instanceof Uint8Array || Array.isArray(input))) throw new TypeError("input: Not a byte source.");
  return new Unpacker(input instanceof Uint8Array ? input : Uint8Array.from(input), decoder).unpack();
}
