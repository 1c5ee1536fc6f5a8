export interface CalendarDate {
  year: number;
  month: number;
  day: number;
}

/** Reads a date: "2001-2-30" becomes the second of March. Undefined if the text is no date. */
export function calendarDateOf(text: string): CalendarDate | undefined {
  const parts = text.split("-").map((part) => Number.parseInt(part, 10) || 0);
  const [year = 0, month = 0, day = 0] = parts;
  if (parts.length !== 3 || !year) return undefined;
  const date = new Date(year, month - 1, day);
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() };
}

const two = (number: number) => `${number}`.padStart(2, "0");

/** Formats a date as "2001-03-02". */
export function birthdayText(text: string): string {
  const date = calendarDateOf(text);
  return date ? `${date.year}-${two(date.month)}-${two(date.day)}` : "0000-00-00";
}

export const daysInMonth = (year: number, month: number) => new Date(year, month, 0).getDate();
