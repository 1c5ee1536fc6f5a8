import type { JubenStep } from "../../../../wire/juben";

/** A case that players read, search and solve together. */
export interface Script {
  jid: number;
  name: string;
  intro: string;
  roles: ScriptRole[];
  /** The part of the case that all players know. */
  story: string;
  scenes: Scene[];
  clues: Clue[];
  /** The number of searches that each player has, by turn. */
  searches: number[];
  /** The questions of the vote. The first one asks for the culprit, with the roles as its options. */
  questions: ScriptQuestion[];
  /** The id of the culprit's role. */
  culprit: number;
  truth: string;
  /** The cover picture, as an SVG. */
  cover: string;
}

export interface ScriptRole {
  id: number;
  name: string;
  /** The name of the face in the role's picture, such as "f21". */
  face: string;
  intro: string;
  story: string;
  /** The role's thoughts at the round table. */
  meeting: string;
  /** Texts of a simulated player in this role: to introduce himself, and at the round table. */
  sayings: { [Step in JubenStep]?: string[] };
}

export interface Scene {
  sid: number;
  name: string;
  thing: string;
}

export interface Clue {
  id: number;
  sid: number;
  turn: number;
  thing: string;
  name: string;
  text: string;
}

export interface ScriptQuestion {
  qid: number;
  text: string;
  options: { id: number; text: string }[];
  answer: number;
}

/** The parts of a text file, with their headings. */
export function sectionsOf(text: string): [heading: string, body: string][] {
  const parts = `\n${text}`.split("\n# ").slice(1);
  return parts.map((part) => {
    const end = part.indexOf("\n");
    return [part.slice(0, end), part.slice(end + 1).trim()];
  });
}
