/** The file name of an emoji's picture. */
export const emojiFileName = (emoji: string) => [...emoji].map((char) => char.codePointAt(0)?.toString(16)).join("-");
