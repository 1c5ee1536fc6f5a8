import type { WolfPhase, WolfRole } from "../../../../wire/wolf";
import type { PhasedGameState } from "../../room/PhasedGame";
import type { Bid } from "./dealRoles";
import { freshNight, type Night } from "./night";
import type { Winner, WolfMode } from "./roles";
import type { Claim } from "./talk/claims";

/** Who chose whom, by their seats, in the order of the votes. */
export type WolfVotes = [voter: number, target: number][];

/** What the game remembers. People are known by their seats. */
export interface WolfGameState extends PhasedGameState {
  phase: WolfPhase;
  /** The game's number. */
  aid: number;
  mode: WolfMode;
  /** The day; 0 is the first night. */
  count: number;
  roles: WolfRole[];
  bids: Bid[];
  /** Who got the role that he wanted. */
  won: number[];
  /** As everybody knows it. */
  dead: number[];
  night: Night;
  /** Whom the guard protected in the night before, or -1. */
  lastGuarded: number;
  /** Whom the seer has seen, night by night. */
  seen: Record<number, number>;
  antidote: boolean;
  /** Whom the antidote saved, or -1. */
  saved: number;
  poison: boolean;
  /** Who has given up or used what he may do in this phase. */
  done: number[];
  /** Whose death is told now. */
  fallen: number[];
  /** The dead hunter who may still shoot, or -1, and at whom he did. */
  hunter: number;
  shot: number;
  /** He has shot, so nobody else can be the hunter. */
  isHunterKnown: boolean;
  /** Who speaks now, or -1, and who comes after him. */
  current: number;
  next: number[];
  /** Equals, who speak again and are voted on. */
  equals: number[];
  votes: WolfVotes;
  /** The vote is over: after those who died by it comes the night. */
  isEvening: boolean;
  winner: Winner | undefined;
  /** Who died alone in a night: wolves kill no wolf. */
  innocent: number[];
  /** What was said and voted, for those who listen. */
  said: Claim[];
  ballots: { day: number; votes: WolfVotes }[];
}

/** Before the first game. */
export const freshWolf = (): WolfGameState => ({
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
