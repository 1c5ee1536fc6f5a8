export interface VoiceRights {
  /** 1 speaks, 2 only listens. */
  role: 1 | 2;
  muted: boolean;
  /** A game has given him the word. */
  isTurn: boolean;
}

interface Asked extends VoiceRights {
  /** The host with a place of his own takes and leaves the microphone by hand. */
  byHand: boolean;
  seat: { forbidden: boolean } | undefined;
  mode: "auto" | "lock";
  /** A game opens or silences its players. */
  mayTalk: boolean | undefined;
  /** Whoever comes back finds his seat, and perhaps his turn: they were his before, and open nothing now. */
  isFound: boolean;
}

/**
 * The user's voice as his seat, the room and a game ask for it. Only the seat that he takes and the beginning of his turn open
 * his microphone, and the end of the turn closes it. All else is his own wish.
 */
export function voiceFor({ byHand, seat, mode, mayTalk, isFound, role, muted, isTurn }: Asked): VoiceRights {
  if (byHand) return { role, muted, isTurn: false };
  if (!seat) return { role: 2, muted: true, isTurn: false };
  if (mayTalk) return { role: 1, muted: muted && (isTurn || isFound), isTurn: true };
  const isSilent = seat.forbidden || mayTalk === false || isTurn;
  return { role: 1, muted: isSilent || (role === 2 ? isFound || mode === "lock" : muted), isTurn: false };
}
