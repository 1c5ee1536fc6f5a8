import { conversationTypes } from "./im";
import { type Asks, ids, maybe, number, one, type QuestionsOf, text } from "./questions";

/** 1 speaks, 2 only listens. */
export type VoiceRole = 1 | 2;

/** Why somebody's stay ends: the token does not open the channel, he was put out, or he joined again elsewhere. */
export type VoiceRefusal = "token" | "removed" | "elsewhere";

/** A client closes its websocket with this code when the sound was cut off: it comes back. */
export const lostLine = 4001;

/** One websocket for each stay in a channel; closing it leaves. */
export interface VoiceRequest {
  join?: { token: string; channel: string; uid: number; role: VoiceRole };
  answer?: string;
  role?: VoiceRole;
}

export interface VoiceNotice {
  /** With a line for the microphone and one for each voice, so that nothing is negotiated again when people come and go. */
  offer?: string;
  /** Who is there, once one's own sound has found its way: before that nobody is there for the others either. */
  others?: number[];
  userJoined?: number;
  userOffline?: number;
  /** Who spoke in the last half second, and how loud, from 0 to 255. */
  volumes?: [uid: number, volume: number][];
  error?: VoiceRefusal;
}

/** A call between two people, as its caller gets it. */
export interface CallChannel {
  token: string;
  channelName: string;
}

/** Why a call ends: whoever ends it first tells the service, which tells the other one. `Busy` and `Error` come from the service alone. */
export const AgoraDestoryReason = { Unknown: 0, Cancel: 1, Timeout: 2, Reject: 3, Busy: 4, Error: 5 } as const;
export type AgoraDestoryReason = keyof typeof AgoraDestoryReason;

/** What the caller's message brings to the other side. */
export interface CallInvitation extends CallChannel {
  type: "phone";
  uid: number;
}

export const questions = () => {
  const channelName = text(100);
  return {
    "agora/channel": {
      version: maybe(number),
      type: one(...conversationTypes),
      targetId: number,
      conn: maybe(one("phone", "video")),
    },
    "agora/verify": { channelName },
    "agora/leavel": { channelName, reason: maybe(number) },
    /** Whom somebody hears in a room without a seat. */
    "agora/report": { rid: number, uids: ids(1000) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "agora/channel": CallChannel;
    "agora/verify": Nothing;
    "agora/leavel": { duration: number };
    "agora/report": Nothing;
  }
  interface Beside {
    "agora/channel": { name: string; extra: CallInvitation | undefined };
  }
}
