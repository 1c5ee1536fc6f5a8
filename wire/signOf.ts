/** On which day of each month its second sign begins. */
const turns = [20, 19, 21, 20, 21, 22, 23, 23, 23, 24, 23, 22];

/** Under which star sign somebody born on "1999-12-31" is: `signs` begins and ends with 摩羯, as the year does. */
export function signOf(birthday: string, signs: readonly string[]): string {
  const [, month = 0, day = 0] = birthday.split("-").map(Number);
  const turn = turns[month - 1];
  return turn ? (signs[day < turn ? month - 1 : month] ?? "") : "";
}
