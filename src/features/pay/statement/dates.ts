/**
 * Writes times given in seconds as a day or a minute in the phone's time zone, padding short
 * numbers with zeros.
 */
const two = (number: number) => `${number}`.padStart(2, "0");

/** "2026.03.07" */
export function dayOf(time: number): string {
  const date = new Date(time * 1000);
  return `${date.getFullYear()}.${two(date.getMonth() + 1)}.${two(date.getDate())}`;
}

/** "2026.03.07 09:05" */
export function minuteOf(time: number): string {
  const date = new Date(time * 1000);
  return `${dayOf(time)} ${two(date.getHours())}:${two(date.getMinutes())}`;
}
