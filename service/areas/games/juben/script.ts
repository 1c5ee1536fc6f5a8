import type { JubenStep } from "../../../../wire/juben";

/** A case that players read, search and solve together. */
export interface Script {
  jid: number;
  name: string;
  intro: string;
  roles: ScriptRole[];
  /** What all of them know of the case. */
  story: string;
  scenes: Scene[];
  clues: Clue[];
  /** Searches that each player has, by turn. */
  searches: number[];
  /** The first one asks for the culprit, with the roles as its options. */
  questions: ScriptQuestion[];
  /** By his role. */
  culprit: number;
  truth: string;
  /** An SVG. */
  cover: string;
}

export interface ScriptRole {
  id: number;
  name: string;
  /** Whom his picture shows, as faces are named: "f21". */
  face: string;
  intro: string;
  story: string;
  /** What goes through his head at the round table. */
  meeting: string;
  /** What he says if nobody real plays him: to introduce himself, and at the round table. */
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

/** The parts of a text file, by their headings. */
export function sectionsOf(text: string): [heading: string, body: string][] {
  const parts = `\n${text}`.split("\n# ").slice(1);
  return parts.map((part) => {
    const end = part.indexOf("\n");
    return [part.slice(0, end), part.slice(end + 1).trim()];
  });
}
