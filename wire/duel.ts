import { type Asks, number, type QuestionsOf, text } from "./questions";

/** One of two who play a small game, as the other one sees him. */
export interface Player {
  uid: number;
  icon: string;
  name: string;
  /** In percent: games that he played to their end, and those that he won. */
  complete: number;
  success: number;
  sex: number;
  year: number;
  credit: number;
  title: number;
}

/** Asks somebody to a game, by the app's websocket. */
export interface DuelOffer {
  gid: number;
  name: string;
  /** Who pays for the game and waits already; 0 for who pays himself. */
  to: number;
  isActive: number;
  /** Opens the lobby for him who got it. */
  token: string;
}

/** What a game's own page finds in its settings. */
export interface DuelParams {
  /** Whose page it is. */
  uid: number;
  /** Who begins comes first. */
  players: { uid: number; name: string; icon: string }[];
  /** Where moves are judged, and what lets him play there. */
  address: string;
  token: string;
}

export const questions = () => {
  const game = { gid: number };
  return {
    /** `to` and `token`: as `DuelOffer` brought them. */
    "game/join": { ...game, to: number, token: text(200) },
    "game/profile": { ...game, uid: number },
    "game/enter": { ...game, rid: text(200) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./pushes" {
  interface Pushes {
    "game.wait": DuelOffer;
    "game.invite.response": DuelOffer;
    /** Who is in the lobby, the paying side first, 0 for nobody. */
    "game.match": { uids: number[] };
    /** Who has begun. */
    "game.sync": { uids: number[] };
    /** `uid`: who did not begin in time. */
    "game.timeout": { rid: string; uid: number; uids: number[] };
    "game.logout": { rid: string; uids: number[] };
    "game.audio.enabled": { rid: string; uid: number; enabled: number };
    /** `new_rid`: where the two may play again. */
    "game.end": { rid: string; gid: number; new_rid: string | undefined };
    /** The local service has no reason for it. */
    "game.error": { rid: string };
  }
}

declare module "./replies" {
  interface Replies {
    /** `status`, 0 to 4: nobody else is here, both are, he has begun, the other one has, both have. */
    "game/join": {
      status: number;
      game: { name: string };
      agoraToken: string;
      me: Player;
      to?: Player;
      rid: string;
      gid: number;
      token: string;
      /** So many seconds each has to begin. */
      timeout: number;
      /** 1: the invited one is on the phone, and his lobby waits for him. */
      calling?: number;
    };
    "game/profile": { me: Player; to: Player };
    "game/enter": { uri: string; game: { zip: string; pathName: string; params: DuelParams } };
  }
}
