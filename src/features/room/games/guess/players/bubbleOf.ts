import { R } from "../R";
import type { GuessPlayer, GuessRecord } from "../records";

export interface Bubble {
  text: string;
  look: "turn" | "right" | "wrong";
}

/** The text over a player: what he is doing, or what he has just guessed. */
export function bubbleOf(
  phase: GuessRecord["phase"],
  { role, guess, isRight }: Pick<GuessPlayer, "role" | "guess" | "isRight">,
): Partial<Bubble> {
  if (role !== "drawer") return guess ? { text: guess, look: isRight ? "right" : "wrong" } : {};
  if (phase === "choose") return { text: R.string("room_choosing_word"), look: "turn" };
  return phase === "drawing" ? { text: R.string("room_drawing"), look: "turn" } : {};
}
