import { setImmediate as breathe } from "node:timers/promises";
import { seededRandom } from "../../world/seededRandom";

const rate = 16_000;
const beat = 0.3;
const bars = 16;
/** Semitones above the key: four chords, then a pentatonic scale, which fits all of them. */
const chords = [
  [0, 4, 7],
  [9, 12, 16],
  [5, 9, 12],
  [7, 11, 14],
] as const;
const scale = [0, 2, 4, 7, 9];

const pitchOf = (note: number) => 220 * 2 ** (note / 12);

/** Adds the sound of a plucked string. It wraps around the end, because songs are repeated. */
function pluck(song: Float32Array, at: number, pitch: number, level: number, seconds: number) {
  const turn = 2 * Math.cos((2 * Math.PI * pitch) / rate);
  let [before, now] = [0, Math.sin((2 * Math.PI * pitch) / rate)];
  const length = Math.round(seconds * rate);
  let place = Math.round(at * rate);
  for (let step = 0; step < length; step++, place++) {
    if (place === song.length) place = 0;
    const rest = 1 - step / length;
    const fade = (step < 60 ? step / 60 : 1) * rest * rest;
    song[place] = (song[place] ?? 0) + now * fade * level;
    const next = turn * now - before;
    before = now;
    now = next;
  }
}

/** Composes a tune, always the same for a seed. */
async function compose(seed: string) {
  const luck = seededRandom(seed);
  const song = new Float32Array(Math.round(bars * 8 * beat * rate));
  const key = luck.int(0, 8);
  let step = luck.int(5, 10);
  for (let bar = 0; bar < bars; bar++) {
    await breathe(); // lets other work run, such as voice channels
    const start = bar * 8 * beat;
    const chord = chords[bar % 4] ?? chords[0];
    for (const [index, note] of chord.entries()) pluck(song, start + index * beat, pitchOf(key + note - 12), 0.16, 2.4);
    for (let eighth = 0; eighth < 8; eighth++) {
      if (luck.next() < 0.35) continue;
      step = Math.min(13, Math.max(4, step + luck.int(-2, 3)));
      const note = (scale[step % 5] ?? 0) + 12 * Math.floor(step / 5);
      pluck(song, start + eighth * beat, pitchOf(key + note), 0.2, 1.2);
      pluck(song, start + eighth * beat, 2 * pitchOf(key + note), 0.05, 0.6);
    }
  }
  return song;
}

/** A plain tone, for tuning and for measurements. */
const tone = (pitch: number) =>
  Float32Array.from({ length: rate * 4 }, (_, at) => 0.5 * Math.sin((2 * Math.PI * pitch * at) / rate));

/** Builds a song as a WAV file. */
export async function songFile(seed: string, pitch?: number): Promise<Buffer<ArrayBuffer>> {
  const song = pitch ? tone(pitch) : await compose(seed);
  const file = Buffer.alloc(44 + song.length * 2);
  file.write("RIFF    WAVEfmt ", "latin1");
  file.writeUInt32LE(file.length - 8, 4);
  file.writeUInt32LE(16, 16);
  file.writeUInt32LE(0x10001, 20); // PCM, one channel
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(rate * 2, 28);
  file.writeUInt32LE(0x100002, 32); // two bytes a sample, sixteen bits
  file.write("data", 36, "latin1");
  file.writeUInt32LE(song.length * 2, 40);
  new Int16Array(file.buffer, file.byteOffset + 44, song.length).set(song.map((value) => value * 32767));
  return file;
}
