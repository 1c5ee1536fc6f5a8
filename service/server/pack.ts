import { toUSVString } from "node:util";
import { Encoder, type EncoderOptions } from "@msgpack/msgpack";
import { isSerial, withNumericSerials } from "../world/serials";
import { isContractOnly } from "./plain";

interface Writer {
  encode(value: unknown): Uint8Array<ArrayBuffer>;
  encodeString(text: string): void;
  encodeBigInt64(number: bigint): void;
}

/** Replaces lone surrogates. The library would write them, and strict decoders would refuse the whole message. */
class Packer extends (Encoder as unknown as new (options: EncoderOptions) => Writer) {
  override encodeString(text: string) {
    if (isContractOnly && isSerial(text)) this.encodeBigInt64(BigInt(text));
    else super.encodeString(toUSVString(isContractOnly ? withNumericSerials(text) : text));
  }
}

const packer = new Packer({ ignoreUndefined: true });

/** Encodes any value as MessagePack. */
export const pack = (value: unknown) => packer.encode(value);
