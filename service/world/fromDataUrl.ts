/** The content of a data URL. */
export const fromDataUrl = (address: string) => Buffer.from(address.slice(address.indexOf(",") + 1), "base64");
