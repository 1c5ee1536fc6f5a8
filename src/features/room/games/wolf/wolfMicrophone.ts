import type { WolfPlayer, WolfRecord } from "./records";

interface Microphone {
  /** True: opens the microphone. False: mutes it. Undefined: as the seat allows. */
  mayTalk: boolean | undefined;
  /** Why the microphone cannot be opened or closed now. */
  refusal?: "room_cant_open_while_close_mic" | "room_not_your_turn_to_speak" | "room_cant_close_mic_in_speaking";
}

/** Decides who may speak: in speeches one player, even a dead one; at night living wolves; at daybreak nobody. */
export function wolfMicrophone(
  { phase, isRunning, isNight, isSpeech }: Pick<WolfRecord, "phase" | "isRunning" | "isNight" | "isSpeech">,
  { role, isDead }: Pick<WolfPlayer, "role" | "isDead">,
  { forbidden, isTurn }: { forbidden: boolean; isTurn: boolean },
): Microphone {
  const waits = { mayTalk: false, refusal: "room_not_your_turn_to_speak" } as const;
  const closed = { mayTalk: false, refusal: "room_cant_open_while_close_mic" } as const;
  if (isSpeech) {
    if (!isTurn) return waits;
    return forbidden ? closed : { mayTalk: true, refusal: "room_cant_close_mic_in_speaking" };
  }
  const plays = isRunning && phase !== "gameEnd";
  if (plays && (isDead || phase === "daytime" || (isNight && role !== "wolf"))) return waits;
  return forbidden ? closed : { mayTalk: undefined };
}
