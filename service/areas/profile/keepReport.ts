import { now } from "../../world/clock";
import { DiskTable, nextId } from "../../world/kept";

interface Report {
  by: number;
  about: number;
  type: number;
  text: string;
  photos: string[];
}

/** Users' reports about others, by the reported user. */
const reports = new DiskTable<Report & { at: number }>("reports");

export const keepReport = (told: Report) => reports.put({ ...told, at: now() }, told.about, nextId("reports"));
