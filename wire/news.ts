import type { Serial } from "./questions";

/** `friend/hasMessageRedpointV2`: what waits on the chat tab. */
interface MessageRedpoints {
  /** The group of the user's own family when people ask to join it. */
  fleet: number;
  /** New fans. */
  follow: number;
}

/** `account/orderredpoint`: the newest finished order that nobody has rated, if any. */
export interface OrderRedpoints {
  /** As a companion, and as a client. */
  god: Serial;
  user: Serial;
}

declare module "./replies" {
  interface Replies {
    "friend/hasMessageRedpointV2": MessageRedpoints;
    "account/orderredpoint": OrderRedpoints;
  }
}
