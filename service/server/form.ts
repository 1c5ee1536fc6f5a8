import { parseFlatJson } from "../world/parseFlatJson";
import { Refusal } from "../world/Refusal";
import { waitForTurn } from "./waitForTurn";

interface Form {
  fields: Record<string, string>;
  files: Record<string, Uint8Array<ArrayBuffer>>;
}

/** Clients send fewer fields, and hundreds of thousands of tiny ones would block the service. */
const maxFields = 500;
/** The limit for all text fields together. Anything longer is sent as a file. */
const maxTextBytes = 4 << 20;

/** The bytes that each sender is uploading now. */
const uploading = new Map<unknown, number>();
/** How much one sender may upload at the same time, in bytes: two files of the largest size. Uploads fill the memory. */
const maxUploading = 128 << 20;

/** Reads a body in chunks. `arrayBuffer` would copy a video several times at the end, and block the service. */
export async function readBody(request: Request, by: unknown): Promise<Buffer<ArrayBuffer>> {
  const size = Number(request.headers.get("content-length"));
  const others = uploading.get(by) ?? 0;
  if (others && others + size > maxUploading) throw new Refusal("正在上传的文件太多了，请稍后再试");
  uploading.set(by, others + size);
  try {
    return await wholeOf(request, size);
  } finally {
    const left = (uploading.get(by) ?? 0) - size;
    if (left > 0) uploading.set(by, left);
    else uploading.delete(by);
  }
}

async function wholeOf({ body }: Request, size: number) {
  let bytes = Buffer.alloc(size);
  let length = 0;
  for await (const piece of body ?? []) {
    const end = length + piece.length;
    if (end > bytes.length) bytes = Buffer.concat([bytes], end * 2); // without Content-Length the size is unknown
    bytes.set(piece, length);
    length = end;
  }
  return bytes.subarray(0, length);
}

/** Reads the flat JSON of the service's own pages. Refuses invalid JSON, and a long `Content-Length`. */
export async function readJsonBody(request: Request) {
  const isShort = Number(request.headers.get("content-length")) < 1000;
  try {
    return parseFlatJson(isShort ? await request.text() : "");
  } catch {
    throw new Refusal("请求有误，请重新打开页面后再试");
  }
}

/** The boundary between the parts of a multipart form. */
export const boundaryOf = (headers: Headers) =>
  /^multipart\/form-data;.*boundary="?([^";]+)/i.exec(headers.get("content-type") ?? "")?.[1];

/** From this `Content-Length` a form without files counts as long, because parsing it takes time. */
const long = 64 << 10;

/** Reads a form without files. Long ones of the same sender are parsed one by one, with other requests between them. */
async function textOf(request: Request, by: unknown) {
  if (!(Number(request.headers.get("content-length")) > long)) return request.text();
  const bytes = await readBody(request, by);
  await waitForTurn(by);
  return bytes.toString();
}

/** Reads the body of a POST from `by`: fields, and files by the name of their field. */
export async function readForm(request: Request, by: unknown): Promise<Form> {
  const boundary = boundaryOf(request.headers);
  if (boundary) return readParts(await readBody(request, by), `\r\n--${boundary}`);
  const text = (await textOf(request, by)).split("&", maxFields).join("&");
  const spaced = text.split("+").join("%20"); // the platform's parser takes half a second for a text of many "+"
  return { fields: Object.fromEntries(new URLSearchParams(spaced)), files: {} };
}

/** Parses a multipart form. More lenient than the platform: names may be unquoted or missing, the last boundary incomplete. */
export function readParts(body: Buffer<ArrayBuffer>, mark: string): Form {
  const fields: [string, string][] = [];
  const files: [string, Buffer<ArrayBuffer>][] = [];
  let words = 0;
  for (
    let start = mark.length - 2, end = body.indexOf(mark, start), count = 0;
    end >= 0 && count < maxFields;
    start = end + mark.length, end = body.indexOf(mark, start), count++
  ) {
    // searches only this part, since a request with many boundaries would block the service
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
    if (words > maxTextBytes) throw new Refusal("内容太长了，请缩短后再试");
    fields.push([name, content.toString("utf8")]);
  }
  return { fields: Object.fromEntries(fields), files: Object.fromEntries(files) };
}
