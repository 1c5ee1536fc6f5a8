import { toText } from "../../base/read";
import { Xhr } from "../../base/requests/Xhr";

/** A page, in the letters that its answer names, or that it names itself at its beginning. */
export async function fetchPage(url: string, options?: Parameters<typeof Xhr.get>[1]) {
  const { value, response, error } = await Xhr.get(url, { ...options, charset: "latin1" }); // each byte as a sign of its own
  const type = response?.headers.get("content-type") ?? "";
  const text = toText(value);
  const [, letters] = /charset="?([\w-]+)/i.exec(type) ?? /<meta[^>]+charset=["']?([\w-]+)/i.exec(text.slice(0, 1024)) ?? [];
  const isRead = /utf-8|gbk|gb2312/i.test(type); // Xhr follows these
  const html = isRead ? text : new TextDecoder(letters).decode(Uint8Array.from(text, (sign) => sign.charCodeAt(0)));
  return { html, type, address: response?.url || url, error };
}
