import { reportEvent } from "./reports";

/** Reports user actions to the service's log, without waiting for a response. */
export const DataReporter = {
  /** The user tapped people in a list. */
  click: (...uids: number[]) => reportEvent("click", { uids: uids.join() }),
  /** `code`: the error of the login's SDK. */
  login: (method: string, status: string, code?: string) =>
    reportEvent("login", { lpt: method, lsa: status, ...(code && { osa: code }) }),
  /** The user called for players for this room. */
  call: (rid: number, kind: string) => reportEvent("gmqx", { vid: rid, ltab: kind }),
};
