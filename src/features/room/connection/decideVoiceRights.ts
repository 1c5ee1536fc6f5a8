export interface VoiceRights {
  /** 1 speaks, 2 only listens. */
  role: 1 | 2;
  muted: boolean;
  /** A game has given the user his turn to speak. */
  isTurn: boolean;
}

interface Asked extends VoiceRights {
  /** Whether the user is the owner on a place apart from the seats: only his own taps change his voice. */
  byHand: boolean;
  seat: { forbidden: boolean } | undefined;
  mode: "auto" | "lock";
  /** Whether a game lets this player speak; undefined if it does not decide. */
  mayTalk: boolean | undefined;
  /** Whether a new seat or turn leaves the user muted, such as after he came by a link or got his old seat back. */
  startsMuted: boolean;
}

/** Decides whether the user may speak and is muted. Only a new seat or a new turn can open his microphone. */
export function decideVoiceRights({ byHand, seat, mode, mayTalk, startsMuted, role, muted, isTurn }: Asked): VoiceRights {
  if (byHand) return { role, muted, isTurn: false };
  if (!seat) return { role: 2, muted: true, isTurn: false };
  if (mayTalk) return { role: 1, muted: muted && (isTurn || startsMuted), isTurn: true };
  const isSilent = seat.forbidden || mayTalk === false || isTurn;
  return { role: 1, muted: isSilent || (role === 2 ? startsMuted || mode === "lock" : muted), isTurn: false };
}
