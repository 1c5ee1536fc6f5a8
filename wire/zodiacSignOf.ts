/** The day of each month on which its second star sign begins. */
const turns = [20, 19, 21, 20, 21, 22, 23, 23, 23, 24, 23, 22];

/** The star sign for a birthday like "1999-12-31". `signs` begins and ends with 摩羯 (Capricorn), as the year does. */
export function zodiacSignOf(birthday: string, signs: readonly string[]): string {
  const [, month = 0, day = 0] = birthday.split("-").map(Number);
  const turn = turns[month - 1];
  return turn ? (signs[day < turn ? month - 1 : month] ?? "") : "";
}
