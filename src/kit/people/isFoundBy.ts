const plain = (text: string) => text.toLowerCase().replace(/\s/g, "");

/** Whether one of the texts has in it what somebody types, who minds neither capitals nor the spaces of pinyin. */
export const isFoundBy = (keyword: string, ...texts: string[]) => texts.some((text) => plain(text).includes(plain(keyword)));
