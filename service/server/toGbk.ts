let codes: Map<string, number> | undefined;

/** The bytes of each character in GBK. Node.js can only decode it, so the table is made by decoding every pair of bytes. */
function table() {
  const decoder = new TextDecoder("gbk");
  const made = new Map<string, number>();
  for (let first = 0x81; first < 0xff; first++) {
    for (let second = 0x40; second < 0xff; second++) {
      const char = decoder.decode(Uint8Array.of(first, second));
      if (char.length === 1 && char !== "\ufffd") made.set(char, (first << 8) | second);
    }
  }
  return made;
}

export function toGbk(text: string): Uint8Array<ArrayBuffer> {
  codes ??= table();
  const bytes = [...text].flatMap((char) => {
    const code = char < "\x80" ? char.charCodeAt(0) : codes?.get(char);
    if (code === undefined) return [0x3f];
    return code < 0x80 ? [code] : [code >> 8, code & 0xff];
  });
  return Uint8Array.from(bytes);
}
