/** A field's whole number that is too long for a browser. A quote right behind a letter always ends a key, as those within a text are escaped. */
const longNumber = /(\w"\s*:\s*)(\d{16,})(?![\d.eE])/g;

/** JSON whose long numbers are texts: `JSON.parse` would round them. */
export const quoteLongNumbers = (json: string) => json.replace(longNumber, '$1"$2"');
