import { chance } from "./chance";

const rate = 16_000;
const beat = 0.3;
const bars = 16;
/** Steps above the ground note: of each chord its bass and its notes, and the five steps on which nothing sounds wrong. */
const chords = [
  [0, 4, 7],
  [9, 12, 16],
  [5, 9, 12],
  [7, 11, 14],
] as const;
const scale = [0, 2, 4, 7, 9];

const pitchOf = (note: number) => 220 * 2 ** (note / 12);

/** Adds a plucked string. What still sounds at the end goes on at the beginning: songs are repeated. */
function pluck(song: Float32Array, at: number, pitch: number, level: number, seconds: number) {
  const turn = 2 * Math.cos((2 * Math.PI * pitch) / rate);
  let [before, now] = [0, Math.sin((2 * Math.PI * pitch) / rate)];
  const start = Math.round(at * rate);
  const length = Math.round(seconds * rate);
  for (let step = 0; step < length; step++) {
    const place = (start + step) % song.length;
    const fade = Math.min(1, step / 60) * (1 - step / length) ** 2;
    song[place] = (song[place] ?? 0) + now * fade * level;
    [before, now] = [now, turn * now - before];
  }
}

/** A small tune of music box and soft chords, always the same for one seed. */
function compose(seed: string) {
  const luck = chance(seed);
  const song = new Float32Array(Math.round(bars * 8 * beat * rate));
  const key = luck.int(0, 8);
  let step = luck.int(5, 10);
  for (let bar = 0; bar < bars; bar++) {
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

/** For who tunes an instrument, and for who measures. */
const tone = (pitch: number) =>
  Float32Array.from({ length: rate * 4 }, (_, at) => 0.5 * Math.sin((2 * Math.PI * pitch * at) / rate));

/** As a WAV file. */
export function songFile(seed: string, pitch?: number): Buffer<ArrayBuffer> {
  const song = pitch ? tone(pitch) : compose(seed);
  const file = Buffer.alloc(44 + song.length * 2);
  file.write("RIFF    WAVEfmt ", "latin1");
  file.writeUInt32LE(file.length - 8, 4);
  file.writeUInt32LE(16, 16);
  file.writeUInt32LE(0x10001, 20); // plain numbers, one channel
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(rate * 2, 28);
  file.writeUInt32LE(0x100002, 32); // two bytes, sixteen bits
  file.write("data", 36, "latin1");
  file.writeUInt32LE(song.length * 2, 40);
  for (const [at, value] of song.entries()) file.writeInt16LE(Math.max(-1, Math.min(1, value)) * 32767, 44 + at * 2);
  return file;
}
