import { Refusal } from "../world/Refusal";
import { boundaryOf, readParts } from "./form";

type Pieces = AsyncIterator<Uint8Array, unknown>;

/** The limit for the fields before the file. Clients send less. */
const maxFieldBytes = 1 << 20;
const fileHead = /content-disposition:[^\r\n]{0,200}filename=.{0,500}?\r\n\r\n/is;

/** Yields the bytes before `mark`. */
async function* until(mark: string, first: Buffer, pieces: Pieces): AsyncGenerator<Uint8Array> {
  for (let held = first; ; ) {
    const end = held.indexOf(mark);
    if (end >= 0) return yield held.subarray(0, end);
    const safe = Math.max(0, held.length - mark.length); // the last bytes may be the beginning of the mark
    yield held.subarray(0, safe);
    const { done, value } = await pieces.next();
    if (done) throw new Refusal("文件不完整，请重试");
    held = Buffer.concat([held.subarray(safe), value]);
  }
}

/** Reads a form whose last field is a file. The file is read as it arrives, so that it does not fill the memory. */
export async function readUpload({ body, headers }: Request) {
  const mark = `\r\n--${boundaryOf(headers)}`;
  const pieces: Pieces = (body ?? new Blob().stream())[Symbol.asyncIterator]();
  let [begun, isWhole] = [Buffer.alloc(0), false];
  // searches for the file's header only when the data has doubled, because it may arrive byte by byte
  for (let enough = 1024; !isWhole && enough <= maxFieldBytes; enough *= 2) {
    const come: Uint8Array[] = [begun];
    for (let size = begun.length; !isWhole && size < enough; size += come.at(-1)?.length ?? 0) {
      const { done, value } = await pieces.next();
      if (done) isWhole = true;
      else come.push(value);
    }
    begun = Buffer.concat(come);
    const head = fileHead.exec(begun.toString("latin1"));
    if (!head) continue;
    const start = head.index + head[0].length;
    const { fields } = readParts(Buffer.concat([begun.subarray(0, start), Buffer.from(mark)]), mark);
    return { fields, file: until(mark, begun.subarray(start), pieces) };
  }
  throw new Refusal("没有收到文件");
}
