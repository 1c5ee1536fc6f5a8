import { PlatformException } from "./channel";

/** What an answer brings, once all of it is here. `tell` hears how much has come, and of how much: 0 where the service does not say. */
export async function readWhole(answer: Response, tell: (received: number, total: number) => void): Promise<Blob> {
  const { ok, status, url, headers, body } = answer;
  if (!ok || !body) throw new PlatformException(`${status}`, `${url} cannot be had`);
  const total = Number(headers.get("content-length"));
  const reader = body.getReader();
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let received = 0;
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value);
    received += part.value.length;
    tell(received, total);
  }
  // not every browser takes a broken line for a failure
  if (received < total) throw new PlatformException("cut", `${url} broke off`);
  return new Blob(parts, { type: headers.get("content-type") ?? "" });
}
