export interface VoiceRights {
  /** 1 speaks, 2 only listens. */
  role: 1 | 2;
  muted: boolean;
  /** A game has given the user his turn to speak. */
  isTurn: boolean;
}

interface Asked extends VoiceRights {
  /** The host with a place of his own takes and leaves the microphone by hand. */
  byHand: boolean;
  seat: { forbidden: boolean } | undefined;
  mode: "auto" | "lock";
  /** Whether a game lets this player speak; undefined if it does not decide. */
  mayTalk: boolean | undefined;
  /** The user has come back to a seat, or a turn, that he had before. It does not open his microphone. */
  isFound: boolean;
}

/**
 * Decides the user's role and mute. Only a new seat or turn can open the microphone; the turn's end or a silenced seat mutes
 * it.
 */
export function voiceFor({ byHand, seat, mode, mayTalk, isFound, role, muted, isTurn }: Asked): VoiceRights {
  if (byHand) return { role, muted, isTurn: false };
  if (!seat) return { role: 2, muted: true, isTurn: false };
  if (mayTalk) return { role: 1, muted: muted && (isTurn || isFound), isTurn: true };
  const isSilent = seat.forbidden || mayTalk === false || isTurn;
  return { role: 1, muted: isSilent || (role === 2 ? isFound || mode === "lock" : muted), isTurn: false };
}
