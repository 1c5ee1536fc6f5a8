/**
 * A phone's line for songs from other devices. Its first word is `{ token }`; each `SongOffer` is followed by the file itself,
 * and answered with a `SongVerdict`.
 */
export interface SongsOpen {
  /** Where other devices of the same network bring songs, for as long as the line is open. */
  address: string;
}

export interface SongOffer {
  id: number;
  name: string;
}

export interface SongVerdict {
  id: number;
  /** Why the phone does not take it. */
  refusal: string | null;
}
