import { reportEvent } from "./reports";

/** What users do, for the service's log. Nobody waits for it. */
export const DataReporter = {
  /** Taps on people in a list. */
  click: (...uids: number[]) => reportEvent("click", { uids: uids.join() }),
  /** `code`: why the login's own SDK gave up. */
  login: (method: string, status: string, code?: string) =>
    reportEvent("login", { lpt: method, lsa: status, ...(code && { osa: code }) }),
  /** The service rang for players for this room. */
  call: (rid: number, kind: string) => reportEvent("gmqx", { vid: rid, ltab: kind }),
};
