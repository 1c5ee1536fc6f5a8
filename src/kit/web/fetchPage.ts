import { toText } from "../../base/read";
import { Xhr } from "../../base/requests/Xhr";

/**
 * Where an address redirects to. Sent without the user's token, as
 * requests with it follow redirects only within the app's host.
 */
const placeOf = (url: string, signal?: AbortSignal) =>
  fetch(url, signal && { signal }).then(
    (answer) => answer.url,
    () => url,
  );

/** Fetches a page and decodes it by the charset of its response or head. `address`: where it was found. */
export async function fetchPage(given: string, options?: Parameters<typeof Xhr.get>[1]) {
  const [url = ""] = given.split("#");
  const ask = (at: string) => Xhr.get(at, { ...options, charset: "latin1" }); // one character for each byte
  let answer = await ask(url);
  let address = answer.response?.url || url;
  if (answer.error?.code === "Conn") {
    address = await placeOf(url, options?.signal);
    if (address !== url && new URL(address).origin === new URL(url).origin) answer = await ask(address);
  }
  const { value, response, error } = answer;
  const type = response?.headers.get("content-type") ?? "";
  const text = toText(value);
  const [, letters] = /charset="?([\w-]+)/i.exec(type) ?? /<meta[^>]+charset=["']?([\w-]+)/i.exec(text.slice(0, 1024)) ?? [];
  const isRead = /utf-8|gbk|gb2312/i.test(type); // `Xhr` decodes these itself
  const html = isRead ? text : new TextDecoder(letters).decode(Uint8Array.from(text, (sign) => sign.charCodeAt(0)));
  return { html, type, address, error };
}
