/**
 * A field's integer that JavaScript would round, with the end of its key. Inside a text, a backslash precedes the quotation
 * mark.
 */
const longNumber = /(\w"\s*:\s*)(\d{16,})(?![\d.eE])/g;

/** JSON whose long numbers are texts: `JSON.parse` would round them. */
export const quoteLongNumbers = (json: string) => json.replace(longNumber, '$1"$2"');
