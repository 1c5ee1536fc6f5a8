import type { UnderRecord } from "./records";

interface Microphone {
  /** True: opens the microphone. False: mutes it. Undefined: as the seat allows. */
  mayTalk: boolean | undefined;
  /** Why the microphone cannot be opened now. */
  refusal: "room_cant_open_while_close_mic" | "room_not_your_turn_to_speak" | "room_cant_open_mic_in_vote" | undefined;
}

/** Decides who may speak. In a strict game that is only the player who describes. */
export function underMicrophone(
  { strict, isRunning, phase, current }: UnderRecord,
  seat: { position: number; forbidden: boolean },
): Microphone {
  const closed = "room_cant_open_while_close_mic";
  if (!strict || !isRunning) return { mayTalk: undefined, refusal: seat.forbidden ? closed : undefined };
  if (phase === "desc" && current === seat.position) return { mayTalk: true, refusal: undefined };
  const refusals = { desc: "room_not_your_turn_to_speak", vote: "room_cant_open_mic_in_vote" } as const;
  return { mayTalk: false, refusal: refusals[phase as keyof typeof refusals] ?? closed };
}
