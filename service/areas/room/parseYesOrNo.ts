/** Matches text that consists only of these words, in any number. */
const only = (begin: string, words: string, end = "") =>
  new RegExp(`^(?:${begin})*(?:${words})+(?:${end}[了啦吧啊呀哦哈呢嘛的嘿呗])*$`, "i");
const no = only(
  "我们?|那|就|也|先|今天|真的?|还是|好的|有事|太",
  "不(?:想|要|能)?再?[玩来打了]|没空|下(?:线|麦|次|了)|撤|走了|先走|歇(?:[会歇]儿?|一[会下]儿?)?|休息(?:一?[会下]儿?)?|[累困]了|去?睡觉?(?:去?了)|算了|拜拜|晚安|88|bye|你们(?:先|继续|慢慢)?[玩来打]",
  "大家|各位|",
);
const yes = only(
  "我们?|那|就|也|都|还|先|再|快|要|想|一起|继续|好[的啊呀]",
  "[1１]|[打扣]1|[来玩开搞打冲]|(?:[来玩开打]|下|再)?一?[局把盘]|起来|上车|走起|开始|安排|报名|继续|接着|准备好?|好(?!玩)|行|可以|嗯|ok|在|当然|必须|没问题|yes",
);
/** Words that may stand beside a yes or no. */
const more = only("大家|各位|好|太|有点", "[累困哈]|谢谢|抱歉|不好意思");

/** Whether a short message is only a yes or no to the next game. Longer texts use the same words in other senses. */
export function parseYesOrNo(line: string): "yes" | "no" | undefined {
  if (line.length > 20) return undefined;
  const pieces = line.split(/[\s\p{P}\p{S}]+/u).filter(Boolean);
  if (!pieces.every((piece) => [no, yes, more].some((words) => words.test(piece)))) return undefined;
  return pieces.some((piece) => no.test(piece)) ? "no" : pieces.some((piece) => yes.test(piece)) ? "yes" : undefined;
}
