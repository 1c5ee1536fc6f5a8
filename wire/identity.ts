/** Who somebody is by his papers. */
export interface Identity {
  cardname: string;
  cardnum: string;
  /** Above 2: checked, and final. */
  state: number;
}

declare module "./replies" {
  interface Replies {
    "account/idcard": Identity;
    /** A page that leads to the check in Alipay. */
    "account/idset": string;
    "certify/query": Identity;
  }
}
