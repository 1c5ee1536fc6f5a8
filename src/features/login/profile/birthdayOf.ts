/** Formats eight digits as "1998-08-08". Undefined unless they are a date from 1970 to 2010. */
export function birthdayOf(digits: string): string | undefined {
  const [, year = "", month, day] = /^(\d{4})(\d\d)(\d\d)$/.exec(digits) ?? [];
  const text = `${year}-${month}-${day}`;
  const date = new Date(`${text}T00:00:00Z`);
  const isDay = !Number.isNaN(date.getTime()) && date.toISOString().startsWith(text); // 31 April would be 1 May
  return isDay && Number(year) >= 1970 && Number(year) <= 2010 ? text : undefined;
}
