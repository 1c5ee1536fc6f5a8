/**
 * The protocol for songs that other devices send to a phone: a websocket, opened with the message `{ token }`. Each `SongOffer`
 * is followed by the file in pieces, and each piece waits for the response to the one before. After a lost connection the phone
 * reconnects, and the address and the song continue. It does not reconnect after a close code from 4000 on.
 */
export interface SongServerAddress {
  /** The web address where other devices of the same network can upload songs while the connection is open. */
  address: string;
}

export interface SongOffer {
  name: string;
  /** In bytes. */
  size: number;
}

/** The phone's response to a piece of a song's file. */
export interface SongPieceResponse {
  /** After the last piece: why the phone refuses the song, or null. */
  refusal?: string | null;
}
