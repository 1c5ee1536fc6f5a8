export interface Voice {
  /** 1 speaks, 2 only listens. */
  role: 1 | 2;
  muted: boolean;
}

interface Asked extends Voice {
  /** The host with a place of his own takes and leaves the microphone by hand. */
  byHand: boolean;
  seat: { forbidden: boolean } | undefined;
  mode: "auto" | "lock";
  /** A game opens or silences its players. */
  mayTalk: boolean | undefined;
  /** Only who comes back to his running game sits down in it, and by itself. */
  isPlaying: boolean;
  /** The user has touched this page: a link alone must not open his microphone. */
  touched: boolean;
}

/** The user's voice as his seat, the room and a game ask for it. Once seated he mutes himself; nothing but his turn in a game opens his microphone again. */
export function voiceFor({ byHand, seat, mode, mayTalk, isPlaying, touched, role, muted }: Asked): Voice {
  if (byHand) return { role, muted };
  if (!seat) return { role: 2, muted: true };
  if (!touched) return { role: 1, muted: true };
  if (mayTalk) return { role: 1, muted: false };
  if (seat.forbidden || mayTalk === false) return { role: 1, muted: true };
  return { role: 1, muted: role === 2 ? mode === "lock" || isPlaying : muted };
}
