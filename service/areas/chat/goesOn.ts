const words = new Intl.Segmenter("zh", { granularity: "word" });
const common =
  /^(今天|昨天|明天|今晚|昨晚|晚上|早上|中午|下午|最近|现在|刚才|刚刚|每天|天天|我们|你们|他们|自己|一个|一下|什么|怎么|没有|不是|就是|还是|可以|觉得|知道|感觉|有点|有人|真的|终于|突然|已经|一直|好像|然后|时候|起来|出来|回来|喜欢|我家|我妈|我爸|死了|吃了)$/;

/** What a line is about, as far as one of its words says it. */
const subjectsIn = (text: string) =>
  [...words.segment(text)].flatMap(({ segment }) => (segment.length > 1 && !common.test(segment) ? segment : []));

const linked =
  /^([一二三四五六七八九十半两几\d]|因为|就是|就|然后|后来|结果|但是?|可是?|不过|所以|其实|而且|还有?|也|对|嗯|是|不|没|有|可能|应该|大概|主要|反正|比如)/;

/** Whether a line still belongs to what somebody said before. */
export const goesOn = (text: string, before: string) =>
  text.length < 4 || linked.test(text) || subjectsIn(text).some((word) => before.includes(word));
