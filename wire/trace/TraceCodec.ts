import { gunzip, gzip } from "./gzip";
import { packTrace, unpackTrace } from "./packed";
import type { Trace } from "./Trace";
import { parseTrace, stringifyTrace } from "./written";

/** More points than one turn can have with a pen that reports 240 a second, and the bytes they take in each format. */
const points = 25_000;
const maxBytes = { packed: points * 4, written: points * 80 };

interface Format {
  encode(trace: Trace): string;
  decode(text: string): Trace;
}

const formats: Record<1 | 2, Format> = {
  1: {
    encode: (trace) => `[${gzip(new TextEncoder().encode(stringifyTrace(trace)))}]`,
    decode(text) {
      const bytes = JSON.parse(text);
      if (!Array.isArray(bytes)) throw new TypeError("A drawing is a list of bytes");
      return parseTrace(new TextDecoder("utf-8", { fatal: true }).decode(gunzip(Uint8Array.from(bytes), maxBytes.written)));
    },
  },
  2: {
    encode: (trace) => btoa(Array.from(gzip(packTrace(trace)), (byte) => String.fromCharCode(byte)).join("")),
    decode: (text) =>
      unpackTrace(
        gunzip(
          Uint8Array.from(atob(text), (char) => char.charCodeAt(0)),
          maxBytes.packed,
        ),
      ),
  },
};

/** Converts drawings to text and back, in the format of a room, which all its clients share. */
export class TraceCodec {
  readonly #format: Format | undefined;

  constructor(readonly version = 1) {
    this.#format = version <= 1 ? formats[1] : version === 2 ? formats[2] : undefined;
  }

  encode = (trace: Trace): string => this.#known.encode(trace);

  /** Returns undefined for an empty text. Throws if the text is invalid. */
  decode = (text: string): Trace | undefined => (text ? this.#known.decode(text) : undefined);

  get #known() {
    if (!this.#format) throw new Error(`No drawings have the version ${this.version}`);
    return this.#format;
  }
}
