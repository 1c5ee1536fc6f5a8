import type { Packet } from "./pay";
import { type Asks, number, type QuestionsOf, type Serial, serial, text } from "./questions";

/** Signs in what one wishes a family with an envelope. */
export const longestWish = 30;

export const packetStates = ["sent", "cancel", "complete"] as const;

/** A red envelope for one person, as one of its two sides sees it. */
interface PacketInfo {
  id: Serial;
  /** Who sent it. */
  uid: number;
  /** The other side. */
  profile: { name: string; icon: string };
  /** In whole cents. */
  money: Packet["money"];
  /** 1: the money waits until its sender confirms it. */
  confirm: number;
  status: (typeof packetStates)[number];
  /** When it goes back by itself, in seconds; 0 once it is settled. */
  until: number;
}

export const displays = ["open", "no", "error", "result"] as const;

/** Who shares out money among a family, and what he wishes them. */
export interface Giver {
  sender: { uid: number; name: string; icon: string };
  description: string;
}

/** A share that somebody took. */
export interface Share {
  uid: number;
  name: string;
  icon: string;
  /** When, in words. */
  dateline_message: string;
  /** In whole cents. */
  money: number;
}

/** Out of a chat comes any number: the answers say that there is no such envelope. */
export const questions = () =>
  ({
    "money/info": { id: serial },
    "fleet/packageConfig": { groupId: number },
    "fleet/packageQuery": { packageId: serial },
    "fleet/packageOpen": { ptoken: text(500) },
    "fleet/packageResult": { packageId: serial },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "money/info": PacketInfo;
    "fleet/packageConfig": { num: number; profile: { name: string; icon: string } };
    /** What the asker may do with an envelope of his family. */
    "fleet/packageQuery": Giver;
    /** Takes the asker's share. `ptoken` is what the query gave. */
    "fleet/packageOpen": Nothing;
    "fleet/packageResult": Share[];
  }
  interface Beside {
    /**
     * "open": `message` is the token that opens it. "result": he has his share. "no" and "error": `message` says why there is none.
     */
    "fleet/packageQuery": { display: (typeof displays)[number]; message: string };
    "fleet/packageResult": {
      /** `num` of `total` shares are taken. */
      package: Giver & { num: number; total: number; money: number };
      /** The largest share, and the asker's own. In whole cents. */
      max: number;
      history: number;
    };
  }
}
