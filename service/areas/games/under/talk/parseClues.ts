import type { UndercoverStatement } from "../state";

const digits = "一二三四五六七八１２３４５６７８";

/** Matches how players are named: "三号", "3号麦", "投3". "2号线" is a train. */
const named = /([1-8]) ?号(?!线)麦?|(?<=[投票疑]给?了?)([1-8])(?=$|[吧呀啊，。！!,. ])/g;
const trusts = /不是卧底|没问题|没毛病|说得[对好]|说的对|不像卧底|好人|平民|[跟和]我一样|^(?:也|应该)?是?一样|别投/;
const trustsBefore = /(?:我信|(?<!不)相信|同意|支持|别投|不投|保|不是)(?:一下)?$/;
const doubts =
  /卧底|怀疑|可疑|奇怪|古怪|怪怪|不对|不太对|对不上|有问题|不一样|不像|不信|出局|露馅|骗|装|离谱|拿错|反了|瞎说|乱说|确定|[?？]|吗|“|"/;
const doubtsBefore = /(?:投|票|出|怀疑|盯|踩|卧底(?:就|肯定|应该|可能)?是|是不是)(?:给|了|一下)?$/;
/** Quotes of what another player has said. */
const quoted = /[“"「][^”"」]*[”"」]/g;

/**
 * Splits a message: first what the player says of his own word, then whom he doubts and why. `names`: the players'
 * names by seat.
 */
export function parseClues(text: string, names: readonly string[]): Pick<UndercoverStatement, "text" | "about">[] {
  const line = names
    .reduce((line, name, seat) => (name.length > 1 ? line.replaceAll(name, `${seat + 1}号`) : line), text)
    .replace(/[一二三四五六七八１-８](?= ?号)/g, (digit) => `${(digits.indexOf(digit) % 8) + 1}`);
  const marks = [...line.matchAll(named)];
  const clue = line.slice(0, marks[0]?.index).replace(quoted, "");
  const about = marks.flatMap((mark, at) => {
    const [before, after] = [line.slice(0, mark.index), line.slice(mark.index + mark[0].length, marks[at + 1]?.index)];
    if (trustsBefore.test(before) || trusts.test(after)) return [];
    return doubts.test(after) || doubtsBefore.test(before)
      ? { about: Number(mark[1] ?? mark[2]) - 1, text: `${before}${after}` }
      : [];
  });
  // A message such as "我有点怀疑3号" is no clue to the speaker's own word.
  const isClue = marks.length ? clue.length > 5 && !doubts.test(clue) : /\p{L}/u.test(clue);
  return [...(isClue ? [{ text: clue, about: -1 }] : []), ...about];
}
