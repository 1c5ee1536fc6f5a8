import type { AccountData } from "./account";

/** What every way of logging in answers with. */
export interface LoginData extends AccountData {
  token: string;
  /** Names this device at its next login. */
  dtoken: string;
}

/** What a newcomer may follow, in the order that it is shown. */
export interface InterestGroup {
  cid: number;
  name: string;
  data: { cid: number; name: string; icon: string }[];
}
