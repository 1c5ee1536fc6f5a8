import { now } from "./clock";
import { keep } from "./kept";

interface Report {
  by: number;
  about: number;
  type: number;
  text: string;
  photos: string[];
  at: number;
}

/** What users hold against each other, for the house to read. */
export const reports: Report[] = [];
export const report = (told: Omit<Report, "at">) => void reports.push({ ...told, at: now() });

keep(
  "reports",
  () => reports,
  (saved) => void reports.push(...saved),
);
