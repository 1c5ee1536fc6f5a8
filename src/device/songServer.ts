import type { SongOffer, SongsOpen, SongVerdict } from "../../wire/songs";
import { registerNative } from "./channel";

/** A song on its way here, and how much of it has come, in bytes. */
export interface IncomingSong extends SongOffer {
  got: number;
}

/** Whoever runs the server hears what becomes of it. */
export interface SongEars {
  /** Where other devices bring songs from now on. Without an address none can, and `why` may be for the user. */
  onAddress(address: string | undefined, why?: string): void;
  /** More of it is here; nothing once none is on its way. */
  onPart(song: IncomingSong | undefined): void;
  /** The whole song. Gives why it is not taken. */
  onUpload(name: string, file: Blob): Promise<string | undefined>;
}

interface Place {
  address: string;
  token: string | undefined;
}

/** One connection, until it ends. `stood`: songs could come. */
function listen({ address, token }: Place, ears: SongEars, life: AbortSignal) {
  const socket = new WebSocket(address);
  let song: SongOffer = { name: "", size: 0 };
  let pieces: Blob[] = [];
  let got = 0;
  let stood = false;
  const take = async () => {
    const refusal = await ears.onUpload(song.name, new Blob(pieces)).catch((error) => `${error}`);
    ears.onPart(undefined);
    return refusal ?? null;
  };
  const add = async (piece: Blob) => {
    pieces.push(piece);
    got += piece.size;
    ears.onPart({ ...song, got });
    socket.send(JSON.stringify((got >= song.size ? { refusal: await take() } : {}) satisfies SongVerdict));
  };
  const begin = (offer: SongOffer) => {
    song = offer;
    pieces = [];
    got = 0;
  };
  socket.onopen = () => socket.send(JSON.stringify({ token }));
  socket.onmessage = ({ data }: MessageEvent<string | Blob>) => {
    if (typeof data !== "string") return void add(data);
    const told: SongsOpen | SongOffer = JSON.parse(data);
    if (!("address" in told)) return begin(told);
    stood = true;
    ears.onAddress(told.address);
  };
  const leave = () => socket.close();
  life.addEventListener("abort", leave);
  return new Promise<{ stood: boolean; code: number; reason: string }>((ended) => {
    socket.onclose = ({ code, reason }) => {
      life.removeEventListener("abort", leave);
      ended({ stood, code, reason });
    };
  });
}

/** A cut line is taken up again, and finds the same address: a computer may be in the middle of a song. */
async function serve(place: () => Place, ears: SongEars, life: AbortSignal) {
  while (!life.aborted) {
    const { stood, code, reason } = await listen(place(), ears, life);
    if (life.aborted) return;
    ears.onPart(undefined);
    if (code >= 4000) return ears.onAddress(undefined, reason);
    if (!stood) ears.onAddress(undefined);
    await new Promise((done) => setTimeout(done, stood ? 500 : 3000));
  }
}

/**
 * Takes songs from other devices. No browser can be reached from outside, so the service opens an address
 * for it and hands on what arrives there.
 */
export function registerSongServer(place: () => Place) {
  let life = new AbortController();
  const stop = () => life.abort();
  const start = (ears: SongEars) => {
    stop();
    life = new AbortController();
    void serve(place, ears, life.signal);
  };
  registerNative("song_server", { methods: { start, stop } });
}
