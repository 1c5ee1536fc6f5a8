import type { PendingEnvelope } from "./pay";
import { number, type RequestFieldsOf, type RequestSchema, type Serial, serial, text } from "./requestSchema";

/** The longest greeting with an envelope for a family, in characters. */
export const maxGreetingLength = 30;

export const packetStates = ["sent", "cancel", "complete"] as const;

/** A red envelope for one person, as its sender or its receiver sees it. */
interface PacketInfo {
  id: Serial;
  /** The sender of the envelope. */
  uid: number;
  /** The receiver if the requesting user is the sender, else the sender. */
  profile: { name: string; icon: string };
  /** In whole cents. */
  money: PendingEnvelope["money"];
  /** 1: the receiver gets the money only after the sender has confirmed it. */
  confirm: number;
  status: (typeof packetStates)[number];
  /** When the envelope is returned automatically, in seconds; 0 once it is settled. */
  until: number;
}

export const envelopeStates = ["open", "no", "error", "result"] as const;

/** The sender of an envelope for a family, and his greeting. */
export interface EnvelopeGreeting {
  sender: { uid: number; name: string; icon: string };
  description: string;
}

/** A share that a member has taken. */
export interface Share {
  uid: number;
  name: string;
  icon: string;
  /** When the share was taken, as text. */
  dateline_message: string;
  /** In whole cents. */
  money: number;
}

/** Accepts any id, as it comes from a chat message: the responses say if there is no such envelope. */
export const questions = () =>
  ({
    "money/info": { id: serial },
    "fleet/packageConfig": { groupId: number },
    "fleet/packageQuery": { packageId: serial },
    "fleet/packageOpen": { ptoken: text(500) },
    "fleet/packageResult": { packageId: serial },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "money/info": PacketInfo;
    "fleet/packageConfig": { num: number; profile: { name: string; icon: string } };
    /** An envelope for the user's family. `display` says whether he can open it. */
    "fleet/packageQuery": EnvelopeGreeting;
    /** Takes the user's share. `ptoken` is the `message` of `fleet/packageQuery`. */
    "fleet/packageOpen": Nothing;
    "fleet/packageResult": Share[];
  }
  interface ReplyExtras {
    /**
     * "open": `message` is the token that opens it. "result": the user has
     * had his share. "no" and "error": `message` says why there is none.
     */
    "fleet/packageQuery": { display: (typeof envelopeStates)[number]; message: string };
    "fleet/packageResult": {
      /** `num` of `total` shares are taken. */
      package: EnvelopeGreeting & { num: number; total: number; money: number };
      /** The largest share, and the user's own, in whole cents. */
      max: number;
      history: number;
    };
  }
}
