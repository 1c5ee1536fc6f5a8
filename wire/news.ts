import type { Serial } from "./requestSchema";

/** `friend/hasMessageRedpointV2`: what the unread marks of the chat tab stand for. */
interface MessageRedpoints {
  /** The id of the user's own family if there are requests to join it, else 0. */
  fleet: number;
  /** How many new fans. */
  follow: number;
}

/** `account/orderredpoint`: the newest finished orders that the user has not rated yet, if any. */
export interface OrderRedpoints {
  /** The order that the user can rate as its companion (`god`), and the one that he can rate as its buyer (`user`). */
  god: Serial;
  user: Serial;
}

declare module "./replies" {
  interface Replies {
    "friend/hasMessageRedpointV2": MessageRedpoints;
    "account/orderredpoint": OrderRedpoints;
  }
}
