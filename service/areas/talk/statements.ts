import { truncateText } from "../../../wire/truncateText";

/** How many statements of a user are remembered, and how many characters of each. */
const [maxStatements, maxLength] = [30, 40];

const isStatement = (text: string) => text.includes("我") && !/[？吗呢]|什么|记得|来着/.test(text);

export const withStatement = (told: readonly string[], text: string) =>
  isStatement(text) ? [...told.filter((one) => one !== text), truncateText(text, maxLength)].slice(-maxStatements) : told;

/** Characters that most questions have. */
const common = /[你我他她它还记得吗不是什么啥哪个来着说过的了呀啊，。？]/g;

/** The user's earlier statement that has most in common with his question: "你还记得我叫什么吗". */
export function findStatement(told: readonly string[], question: string): string | undefined {
  const asked = new Set(question.replace(common, ""));
  const rated = told.map((text) => ({ text, shared: new Set([...text].filter((char) => asked.has(char))).size }));
  const [best] = rated.sort((one, other) => other.shared - one.shared);
  return best?.shared ? best.text : undefined;
}
