import { PlatformException } from "./channel";

/** How long nothing may arrive, in milliseconds. Browsers report a dead connection only after minutes. */
const stallTimeout = 20_000;

/** Downloads a URL. `tell` gets the received bytes and the total, which is 0 if the service does not say it. */
export async function fetchBlob(
  url: string,
  { signal, ...options }: Pick<RequestInit, "cache" | "credentials" | "signal">,
  tell = (_received: number, _total: number) => {},
): Promise<Blob> {
  signal?.throwIfAborted();
  const line = new AbortController();
  const giveUp = () => line.abort(new PlatformException("cut", `${url} stands still`));
  let timer = setTimeout(giveUp, stallTimeout);
  signal?.addEventListener("abort", () => line.abort(signal.reason), { signal: line.signal });
  try {
    const { ok, status, headers, body } = await fetch(url, { ...options, signal: line.signal });
    if (!ok || !body) throw new PlatformException(`${status}`, `${url} cannot be had`);
    const total = Number(headers.get("content-length"));
    const reader = body.getReader();
    const parts: Uint8Array<ArrayBuffer>[] = [];
    let received = 0;
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      clearTimeout(timer);
      timer = setTimeout(giveUp, stallTimeout);
      parts.push(part.value);
      received += part.value.length;
      tell(received, total);
    }
    // not every browser reports a cut connection. A compressed file may be a little longer than its content
    if (received < total * 0.999 - 64) throw new PlatformException("cut", `${url} broke off`);
    return new Blob(parts, { type: headers.get("content-type") ?? "" });
  } finally {
    clearTimeout(timer);
    line.abort(); // ends the request, and removes the listener of `signal`
  }
}
