/** Quotes users' texts in messages of the service, so that they cannot pass for part of the message. */
export const quoteUserText = (...texts: (string | undefined)[]) => texts.map((text = "") => `「${closed(text)}」`).join("");

/** The text on one row, without quotation marks that would end the quote. */
const closed = (text: string) =>
  text
    .replace(/\s+/g, " ")
    .replace(/[「｢﹁]/g, "『")
    .replace(/[」｣﹂]/g, "』");
