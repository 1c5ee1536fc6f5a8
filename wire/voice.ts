/** 1 speaks, 2 only listens. */
export type VoiceRole = 1 | 2;

/** Why somebody's stay ends: the token does not open the channel, he was put out, or he joined again elsewhere. */
export type VoiceRefusal = "token" | "removed" | "elsewhere";

/** One websocket for each stay in a channel; closing it leaves. */
export interface VoiceRequest {
  join?: { token: string; channel: string; uid: number; role: VoiceRole };
  answer?: string;
  role?: VoiceRole;
}

export interface VoiceNotice {
  /** With a line for the microphone and one for each voice, so that nothing is negotiated again when people come and go. */
  offer?: string;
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

/** What the caller's message brings to the other side. */
export interface CallInvitation extends CallChannel {
  type: "phone";
  uid: number;
}

declare module "./replies" {
  interface Replies {
    "agora/channel": CallChannel;
    "agora/verify": Nothing;
    "agora/leavel": Nothing;
    "agora/report": Nothing;
  }
  interface Beside {
    "agora/channel": { name: string; extra: CallInvitation };
  }
}
