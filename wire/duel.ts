import { number, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** A player of a game for two, as his opponent sees him. */
export interface DuelPlayer {
  uid: number;
  icon: string;
  name: string;
  /** In percent: games played to the end, and games won. */
  complete: number;
  success: number;
  sex: number;
  year: number;
  credit: number;
  title: number;
}

/** Invites a user into a game's lobby, over the app's websocket. */
export interface DuelInvitation {
  gid: number;
  name: string;
  /** The opponent. 0 for the paying player of a matched game, whose opponent is still sought. */
  to: number;
  isActive: number;
  /** Lets the receiver enter the lobby. */
  token: string;
}

/** The settings that the game's page receives. */
export interface DuelParams {
  /** The user of this page. */
  uid: number;
  /** Both players. The first one begins. */
  players: { uid: number; name: string; icon: string }[];
  /** The address of the game's server, and the token for it. */
  address: string;
  token: string;
}

export const questions = () => {
  const game = { gid: number };
  return {
    /** `to` and `token` are those of the `DuelInvitation`. */
    "game/join": { ...game, to: number, token: text(200) },
    "game/profile": { ...game, uid: number },
    "game/enter": { ...game, rid: text(200) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./pushes" {
  interface Pushes {
    "game.wait": DuelInvitation;
    "game.invite.response": DuelInvitation;
    /** The users in the lobby, first the one who pays or has invited; 0 for an empty place. */
    "game.match": { uids: number[] };
    /** The users who have tapped "start". */
    "game.sync": { uids: number[] };
    /** `uid`: the user who did not start in time. */
    "game.timeout": { rid: string; uid: number; uids: number[] };
    "game.logout": { rid: string; uids: number[] };
    "game.audio.enabled": { rid: string; uid: number; enabled: number };
    /** `new_rid`: the lobby for another game of the same two. */
    "game.end": { rid: string; gid: number; new_rid: string | undefined };
    /** Never sent by the local service. */
    "game.error": { rid: string };
  }
}

declare module "./replies" {
  interface Replies {
    /** `status`: 0 the opponent is not here, 1 both are here, 2 the user has started, 3 the opponent has, 4 both have. */
    "game/join": {
      status: number;
      game: { name: string };
      agoraToken: string;
      me: DuelPlayer;
      to?: DuelPlayer;
      rid: string;
      gid: number;
      token: string;
      /** How many seconds each player has to start. */
      timeout: number;
      /** 1: the invited user is in a call, and the lobby waits for him. */
      calling?: number;
    };
    "game/profile": { me: DuelPlayer; to: DuelPlayer };
    "game/enter": { uri: string; game: { zip: string; pathName: string; params: DuelParams } };
  }
}
