import { parseFlatJson } from "../world/parseFlatJson";
import { Refusal } from "../world/Refusal";
import { waitForTurn } from "./waitForTurn";

interface Form {
  fields: Record<string, string>;
  files: Record<string, Uint8Array<ArrayBuffer>>;
}

/** No form of ours has as many. One of tiny fields by the hundred thousand would keep everybody waiting. */
const most = 500;
/** Of all fields together, in bytes: all that is longer comes as a file. */
const mostWords = 4 << 20;

/** What each sender has under way, in bytes. */
const underWay = new Map<unknown, number>();
/** Two of the largest. Many that never end would fill the memory. */
const mostUnderWay = 128 << 20;

/** A body, put together as it comes. `arrayBuffer` copies a film at once, more than once, and keeps everybody waiting. */
export async function readBody(request: Request, by: unknown): Promise<Buffer<ArrayBuffer>> {
  const size = Number(request.headers.get("content-length"));
  const others = underWay.get(by) ?? 0;
  if (others && others + size > mostUnderWay) throw new Refusal("正在上传的文件太多了，请稍后再试");
  underWay.set(by, others + size);
  try {
    return await wholeOf(request, size);
  } finally {
    const left = (underWay.get(by) ?? 0) - size;
    if (left > 0) underWay.set(by, left);
    else underWay.delete(by);
  }
}

async function wholeOf({ body }: Request, size: number) {
  let bytes = Buffer.alloc(size);
  let length = 0;
  for await (const piece of body ?? []) {
    const end = length + piece.length;
    if (end > bytes.length) bytes = Buffer.concat([bytes], end * 2); // nobody said how much there is
    bytes.set(piece, length);
    length = end;
  }
  return bytes.subarray(0, length);
}

/** The texts and numbers that a page of ours sends in JSON. Anybody may send what is none, or far more than a page says. */
export async function readJsonBody(request: Request) {
  const isShort = Number(request.headers.get("content-length")) < 1000;
  try {
    return parseFlatJson(isShort ? await request.text() : "");
  } catch {
    throw new Refusal("参数错误");
  }
}

/** What stands between the parts of a form with files. */
export const boundaryOf = (headers: Headers) =>
  /^multipart\/form-data;.*boundary="?([^";]+)/i.exec(headers.get("content-type") ?? "")?.[1];

/** In bytes. Few forms of words are as long, and to read one takes its time. */
const long = 64 << 10;

/** Whoever sends many long ones at once has them read one by one, and the others have their turns between. */
async function textOf(request: Request, by: unknown) {
  if (!(Number(request.headers.get("content-length")) > long)) return request.text();
  const bytes = await readBody(request, by);
  await waitForTurn(by);
  return bytes.toString();
}

/** The body of a POST that `by` sends: fields, and files by their field's name. */
export async function readForm(request: Request, by: unknown): Promise<Form> {
  const boundary = boundaryOf(request.headers);
  if (boundary) return readParts(await readBody(request, by), `\r\n--${boundary}`);
  const text = (await textOf(request, by)).split("&", most).join("&");
  const spaced = text.split("+").join("%20"); // the platform takes half a second for a text of spaces
  return { fields: Object.fromEntries(new URLSearchParams(spaced)), files: {} };
}

/** More lenient than the platform's reader: a part may have a bare name or none, and the last mark may be missing its end. */
export function readParts(body: Buffer<ArrayBuffer>, mark: string): Form {
  const fields: [string, string][] = [];
  const files: [string, Buffer<ArrayBuffer>][] = [];
  let words = 0;
  for (
    let start = mark.length - 2, end = body.indexOf(mark, start), count = 0;
    end >= 0 && count < most;
    start = end + mark.length, end = body.indexOf(mark, start), count++
  ) {
    // no further than this part: one request of many marks would keep everybody waiting
    const length = body.subarray(start, end + 2).indexOf("\r\n\r\n");
    if (length < 0) continue;
    const split = start + length;
    const head = body.toString("utf8", start, split);
    const content = body.subarray(Math.min(split + 4, end), end);
    const name = /[; ]name="?([^";\r\n]*)/i.exec(head)?.[1] ?? "file";
    if (/filename=/i.test(head)) {
      files.push([name, content]);
      continue;
    }
    words += content.length;
    if (words > mostWords) throw new Refusal("参数错误");
    fields.push([name, content.toString("utf8")]);
  }
  return { fields: Object.fromEntries(fields), files: Object.fromEntries(files) };
}
