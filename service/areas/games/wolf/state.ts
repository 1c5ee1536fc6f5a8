import type { WolfPhase, WolfRole } from "../../../../wire/wolf";
import type { PhasedGameState } from "../../room/PhasedGame";
import type { Bid } from "./dealRoles";
import { freshNight, type Night } from "./night";
import type { Winner, WolfMode } from "./roles";
import type { Claim } from "./talk/claims";

/** Votes as pairs of seats, in the order in which they were cast. */
export type WolfVotes = [voter: number, target: number][];

/** The stored state of the werewolf game. Players are stored by their seats. */
export interface WolfGameState extends PhasedGameState {
  phase: WolfPhase;
  /** The game's number. */
  aid: number;
  mode: WolfMode;
  /** The day; 0 is the first night. */
  count: number;
  roles: WolfRole[];
  bids: Bid[];
  /** Players who got the role that they wanted. */
  won: number[];
  /** Dead players whose death has been announced. */
  dead: number[];
  night: Night;
  /** The player whom the guard protected in the night before, or -1. */
  lastGuarded: number;
  /** The player whom the seer has checked in each night. */
  seen: Record<number, number>;
  antidote: boolean;
  /** The player whom the antidote saved, or -1. */
  saved: number;
  poison: boolean;
  /** Players who have already acted in this phase. */
  done: number[];
  /** Players whose death is announced now. */
  fallen: number[];
  /** The dead hunter who may still shoot, or -1. `shot` is the player whom he shot. */
  hunter: number;
  shot: number;
  /** Whether the hunter has shot, so that all know who he was. */
  isHunterKnown: boolean;
  /** The player who speaks now, or -1, and those who follow. */
  current: number;
  next: number[];
  /** Players with equally many votes, who speak again and are voted on. */
  equals: number[];
  votes: WolfVotes;
  /** Whether the vote is over, so that the night follows after the last words of the players who died. */
  isEvening: boolean;
  winner: Winner | undefined;
  /** Players who died alone in a night. Simulated players take them for good, because wolves kill no wolf. */
  innocent: number[];
  /** Claims and votes so far, by which simulated players judge. */
  said: Claim[];
  ballots: { day: number; votes: WolfVotes }[];
}

/** The state before the first game. */
export const initialWolfState = (): WolfGameState => ({
  phase: "wait",
  until: 0,
  players: [],
  aid: 0,
  mode: 0,
  count: 0,
  roles: [],
  bids: [],
  won: [],
  dead: [],
  night: freshNight(),
  lastGuarded: -1,
  seen: {},
  antidote: true,
  saved: -1,
  poison: true,
  done: [],
  fallen: [],
  hunter: -1,
  shot: -1,
  isHunterKnown: false,
  current: -1,
  next: [],
  equals: [],
  votes: [],
  isEvening: false,
  winner: undefined,
  innocent: [],
  said: [],
  ballots: [],
});
