import type { SongOffer, SongPieceResponse, SongServerAddress } from "../../wire/songs";
import { registerNative } from "./channel";

/** A song that is being uploaded. `got`: the bytes received so far. */
export interface IncomingSong extends SongOffer {
  got: number;
}

/** What the song server reports to the code that started it. */
export interface SongServerListeners {
  /** The address for uploads from now on. Undefined if none can arrive; `why` may then be shown to the user. */
  onAddress(address: string | undefined, why?: string): void;
  /** The progress of an upload; undefined once none is running. */
  onPart(song: IncomingSong | undefined): void;
  /** Takes the whole song. Returns the reason if it is refused. */
  onUpload(name: string, file: Blob): Promise<string | undefined>;
}

interface Place {
  address: string;
  token: string | undefined;
}

/** Runs one connection until it closes. Resolves with `stood`, which tells whether uploads were possible. */
function listen({ address, token }: Place, ears: SongServerListeners, life: AbortSignal) {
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
    socket.send(JSON.stringify((got >= song.size ? { refusal: await take() } : {}) satisfies SongPieceResponse));
  };
  const begin = (offer: SongOffer) => {
    song = offer;
    pieces = [];
    got = 0;
  };
  socket.onopen = () => socket.send(JSON.stringify({ token }));
  socket.onmessage = ({ data }: MessageEvent<string | Blob>) => {
    if (typeof data !== "string") return void add(data);
    const told: SongServerAddress | SongOffer = JSON.parse(data);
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

/** Reconnects after a lost connection. The address stays the same, as a computer may be uploading a song. */
async function serve(place: () => Place, ears: SongServerListeners, life: AbortSignal) {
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
 * Registers the server that takes songs from other devices. Browsers cannot be reached from outside, so the service opens an
 * address and forwards the uploads.
 */
export function registerSongServer(place: () => Place) {
  let life = new AbortController();
  const stop = () => life.abort();
  const start = (ears: SongServerListeners) => {
    stop();
    life = new AbortController();
    void serve(place, ears, life.signal);
  };
  registerNative("song_server", { methods: { start, stop } });
}
