import { conversationTypes } from "./im";
import { enumOf, ids, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** 1: speaks, 2: only listens. */
export type VoiceRole = 1 | 2;

/** Why a user is put out of a channel: the token is invalid, he was removed, or he has joined again on another device. */
export type VoiceRefusal = "token" | "removed" | "elsewhere";

/** The close code with which a client ends its websocket after it has lost the sound. It will reconnect. */
export const soundLostCloseCode = 4001;

/** A message from the client. Each stay in a channel has a websocket of its own, and closing it leaves. */
export interface VoiceRequest {
  join?: { token: string; channel: string; uid: number; role: VoiceRole };
  answer?: string;
  role?: VoiceRole;
}

export interface VoiceNotice {
  /**
   * The WebRTC offer, with a media section for the microphone and one for
   * each voice. So nothing is negotiated again when people come and go.
   */
  offer?: string;
  /**
   * The users in the channel. Sent once the client's own sound is connected; before that the others do not see the user either.
   */
  others?: number[];
  userJoined?: number;
  userOffline?: number;
  /** The users who spoke in the last half second, and their volume from 0 to 255. */
  volumes?: [uid: number, volume: number][];
  error?: VoiceRefusal;
}

/** The voice channel for a call between two people. */
export interface CallChannel {
  token: string;
  channelName: string;
}

/** Why a call ends, as told by the side that ends it. `Busy`: the called user is already in a call. */
export const AgoraDestoryReason = { Unknown: 0, Cancel: 1, Timeout: 2, Reject: 3, Busy: 4, Error: 5 } as const;
export type AgoraDestoryReason = keyof typeof AgoraDestoryReason;

/** The data of the message that invites the called user. */
export interface CallInvitation extends CallChannel {
  type: "phone";
  uid: number;
}

export const questions = () => {
  const channelName = text(100);
  return {
    "agora/channel": {
      version: optionalField(number),
      type: enumOf(...conversationTypes),
      targetId: number,
      conn: optionalField(enumOf("phone", "video")),
    },
    "agora/verify": { channelName },
    "agora/leavel": { channelName, reason: optionalField(number) },
    /** `uids`: the users that a visitor hears in a room although they have no seat. */
    "agora/report": { rid: number, uids: ids(1000) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "agora/channel": CallChannel;
    "agora/verify": Nothing;
    "agora/leavel": { duration: number };
    "agora/report": Nothing;
  }
  interface ReplyExtras {
    "agora/channel": { name: string; extra: CallInvitation | undefined };
  }
}
