/** The tags that buyers can choose in a rating of a companion. */
export const praises = ["声音好听", "技术过硬", "有耐心", "准时", "会聊天", "不催不吼"];
