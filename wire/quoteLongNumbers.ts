/** A field's integer that JavaScript would round. A quotation mark right after a letter always ends a key. */
const longNumber = /(\w"\s*:\s*)(\d{16,})(?![\d.eE])/g;

/** JSON whose long numbers are texts: `JSON.parse` would round them. */
export const quoteLongNumbers = (json: string) => json.replace(longNumber, '$1"$2"');
