import type { Packet } from "./pay";

/** A red envelope for one person, as one of its two sides sees it. */
interface PacketInfo {
  id: number;
  /** Who sent it. */
  uid: number;
  /** The other side. */
  profile: { name: string; icon: string };
  /** In whole cents. */
  money: Packet["money"];
  /** 1: the money waits until its sender confirms it. */
  confirm: number;
  status: "sent" | "cancel" | "complete";
}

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
    "fleet/packageQuery": { display: "open" | "no" | "error" | "result"; message: string };
    "fleet/packageResult": {
      /** `num` of `total` shares are taken. `type` "normal": all are equal, and nobody is luckier. */
      package: Giver & { num: number; total: number; money: number; type: "random" | "normal" };
      /** The largest share, and the asker's own. In whole cents. */
      max: number;
      history: number;
    };
  }
}
