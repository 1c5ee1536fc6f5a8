/*
 * Lets the user turn three wheels for year, month and day, and hands the result to `submit`. The
 * date in the state is the single source: rows and selected positions are derived from it at each
 * render, and the wheels change it through `turn`.
 */
import { useState } from "react";
import { PickerPanel } from "../../../kit/pickers/PickerPanel";
import { Wheel } from "../../../kit/pickers/Wheel";
import { R } from "../R";
import { type CalendarDate, daysInMonth } from "./calendarDateOf";

interface Props {
  from: CalendarDate | undefined;
  submit(chosen: CalendarDate): Promise<unknown>;
  close(): void;
}

const first = 1970;
const last = 2002;

const upTo = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => `${from + index}`);

/** The content of a sheet. Offers the user's own year even if it is outside the usual range. */
export function BirthdayPicker({ from = { year: 1990, month: 1, day: 1 }, submit, close }: Props) {
  const [{ year, month, day }, choose] = useState(from);
  const turn = (changed: Partial<CalendarDate>) =>
    choose((chosen) => {
      // The day is cut to the length of the new month: from 31 January 2001, a turn to February
      // gives 28. Without this the selected index would lie past the last row.
      const next = { ...chosen, ...changed };
      return { ...next, day: Math.min(next.day, daysInMonth(next.year, next.month)) };
    });
  // Indexes count from here: for a user born in 1965 the rows start at 1965, and index 5 means
  // 1970.
  const start = Math.min(first, from.year);
  const years = upTo(start, Math.max(last, from.year));
  const columns = [
    { name: R.string("birth_year"), rows: years, selected: year - start, onSelect: (at: number) => turn({ year: start + at }) },
    { name: R.string("birth_month"), rows: upTo(1, 12), selected: month - 1, onSelect: (at: number) => turn({ month: at + 1 }) },
    {
      name: R.string("birth_day"),
      rows: upTo(1, daysInMonth(year, month)),
      selected: day - 1,
      onSelect: (at: number) => turn({ day: at + 1 }),
    },
  ];
  const confirm = async () => {
    // If the save rejects, `close` is not reached and the sheet keeps the choice.
    await submit({ year, month, day });
    close();
  };
  return (
    <PickerPanel titles={columns.map(({ name }) => name)} onCancel={close} onConfirm={confirm}>
      <Wheel columns={columns} rowHeight={40} fontSize={17} />
    </PickerPanel>
  );
}
