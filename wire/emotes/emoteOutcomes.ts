/** The outcomes of the emotes that are games of chance, as their pictures show them. */
export const emoteOutcomes: Readonly<Record<string, readonly string[]>> = {
  "yellow.16.gif": ["1", "2", "3", "4", "5", "6"],
  "yellow.17.gif": ["上上", "大吉", "中吉", "小吉", "平安", "待时", "小心", "再抽"],
  "yellow.18.gif": ["石头", "剪刀", "布"],
};
