/**
 * Finds a calculation with two numbers in a message and returns its result as text. One pattern
 * cuts out both numbers and the sign, the sign picks the operation, and numberOf turns digits or
 * Chinese numerals into values.
 */
const digits = "零一二三四五六七八九";
const units = ["", "十", "百", "千"];

/**
 * A digit waits until a unit multiplies it or the word ends: 三百零五 gives 3 × 100, then 零 sets the
 * digit to 0, and 五 is added last, 305.
 */
function numberOf(words: string): number {
  if (/^\d/.test(words)) return Number(words);
  let sum = 0;
  let digit = 0;
  for (const word of words.replaceAll("两", "二")) {
    const unit = units.indexOf(word);
    if (unit < 0) digit = digits.indexOf(word);
    else {
      sum += (digit || 1) * 10 ** unit; // a bare 十 is ten
      digit = 0;
    }
  }
  return sum + digit;
}

const ways: [RegExp, (one: number, other: number) => number][] = [
  [/加|\+/, (one, other) => one + other],
  [/减|-/, (one, other) => one - other],
  [/乘|[*×x]/, (one, other) => one * other],
  [/除以|[/÷]/, (one, other) => one / other],
];
const number = `(\\d+(?:\\.\\d+)?|[${digits}两十百千]+)`;
const question = new RegExp(
  `${number}\\s*(加上?|减去?|乘以?|除以|[-+*×x/÷])\\s*${number}\\s*(?:等于|得|是|=)\\s*(?:几|多少|啥|什么|[？?]|$)`,
  "i",
);

/** The result of a calculation that a message asks for: `三乘十七等于多少`. */
export function solveArithmetic(line: string): string | undefined {
  const [, one = "", by = "", other = ""] = question.exec(line) ?? [];
  const way = ways.find(([sign]) => sign.test(by.toLowerCase()))?.[1];
  const result = way?.(numberOf(one), numberOf(other));
  // Division by zero gives no finite number and so no answer. 10 / 3 becomes 3.33.
  return result !== undefined && Number.isFinite(result) ? `${Math.round(result * 100) / 100}` : undefined;
}
