/** What people wrote, as it stands in the service's own lines: whatever it says, it cannot pass for more of them. */
export const quoteUserText = (...texts: (string | undefined)[]) => texts.map((text = "") => `「${closed(text)}」`).join("");

/** On one line, without an end of its own. */
const closed = (text: string) =>
  text
    .replace(/\s+/g, " ")
    .replace(/[「｢﹁]/g, "『")
    .replace(/[」｣﹂]/g, "』");
