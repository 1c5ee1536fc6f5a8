/**
 * Turns the bytes of a response into text by the name of its charset. Latin-1 and ASCII are mapped
 * byte by byte, UTF-8 and GBK go through `TextDecoder`, and an unknown charset or malformed input
 * comes back as a failure value.
 */
type Failure = "Encoding" | "Iconv";

const utf8 = /^utf-?8$/i;
const gbk = /^(gbk|gb2312)$/i;
const latin1 = /^(iso-?8859-1|latin-?1|l1)$/i;
const ascii = /^(us-)?ascii$/i;

/** Decodes a response. Browsers would read Latin-1 and ASCII as windows-1252, which never fails. */
export function decodeBody(body: ArrayBuffer, charset: string): { text: string } | { failure: Failure } {
  if (latin1.test(charset) || ascii.test(charset)) {
    const bytes = new Uint8Array(body);
    if (ascii.test(charset) && bytes.some((byte) => byte > 127)) return { failure: "Encoding" };
    return { text: Array.from(bytes, (byte) => String.fromCharCode(byte)).join("") };
  }
  const isGbk = gbk.test(charset);
  if (!isGbk && !utf8.test(charset)) return { failure: "Iconv" };
  try {
    // With `fatal`, malformed bytes throw instead of turning into replacement characters.
    return { text: new TextDecoder(isGbk ? "gbk" : "utf-8", { fatal: true }).decode(body) };
  } catch {
    return { failure: isGbk ? "Iconv" : "Encoding" };
  }
}
