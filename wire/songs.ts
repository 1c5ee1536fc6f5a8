/**
 * A phone's line for songs from other devices. Its first word is `{ token }`. Each `SongOffer` is followed by the file in
 * pieces, and each piece waits until the one before it was answered. A line that was cut comes back, and finds its address
 * and its song again; one that the service closes with a code from 4000 stays away.
 */
export interface SongsOpen {
  /** Where other devices of the same network bring songs, for as long as the line is open. */
  address: string;
}

export interface SongOffer {
  name: string;
  /** In bytes. */
  size: number;
}

/** A phone's answer to a piece. */
export interface SongVerdict {
  /** Once the song is whole: why the phone does not take it, or null. */
  refusal?: string | null;
}
