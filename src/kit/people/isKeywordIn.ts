const plain = (text: string) => text.toLowerCase().replace(/\s/g, "");

/** Whether one of the texts contains the typed keyword. Ignores capitals, and the spaces of pinyin. */
export const isKeywordIn = (keyword: string, ...texts: string[]) => texts.some((text) => plain(text).includes(plain(keyword)));
