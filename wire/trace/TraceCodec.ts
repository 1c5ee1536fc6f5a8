import { gunzip, gzip } from "./gzip";
import { packTrace, unpackTrace } from "./packed";
import type { Trace } from "./Trace";
import { readTrace, writeTrace } from "./written";

/** More points than a pen tells of in one turn, 240 times a second, and what each takes in either format. */
const points = 25_000;
const largest = { packed: points * 4, written: points * 80 };

interface Format {
  encode(trace: Trace): string;
  decode(text: string): Trace;
}

const formats: Record<1 | 2, Format> = {
  1: {
    encode: (trace) => `[${gzip(new TextEncoder().encode(writeTrace(trace)))}]`,
    decode(text) {
      const bytes = JSON.parse(text);
      if (!Array.isArray(bytes)) throw new TypeError("A drawing is a list of bytes");
      return readTrace(new TextDecoder("utf-8", { fatal: true }).decode(gunzip(Uint8Array.from(bytes), largest.written)));
    },
  },
  2: {
    encode: (trace) => btoa(Array.from(gzip(packTrace(trace)), (byte) => String.fromCharCode(byte)).join("")),
    decode: (text) =>
      unpackTrace(
        gunzip(
          Uint8Array.from(atob(text), (char) => char.charCodeAt(0)),
          largest.packed,
        ),
      ),
  },
};

/** Drawings as texts, in the format of a room. All clients in it write and read the same one. */
export class TraceCodec {
  readonly #format: Format | undefined;

  constructor(readonly version = 1) {
    this.#format = version <= 1 ? formats[1] : version === 2 ? formats[2] : undefined;
  }

  encode = (trace: Trace): string => this.#known.encode(trace);

  /** Nothing for no text. What cannot be read throws. */
  decode = (text: string): Trace | undefined => (text ? this.#known.decode(text) : undefined);

  get #known() {
    if (!this.#format) throw new Error(`No drawings have the version ${this.version}`);
    return this.#format;
  }
}
