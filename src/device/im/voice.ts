import { takeFile } from "../files";
import { permissionOf } from "../permissions";
import { VoiceRecording } from "../VoiceRecording";
import { toDataUrl, voiceAddress } from "./media";

interface Clip {
  success: boolean;
  data?: { duration: number; base64: string; uri: string };
}
const tooShort: Clip = { success: true, data: { duration: 0, base64: "", uri: "" } };

let recording: { end(keep: boolean): void; clip: Promise<Clip> } | undefined;

/** Gives the clip when the recording has ended; one that was given up has no length, and one that never began no data. */
export function recordClip(tellSeconds: (seconds: string) => void): Promise<Clip> {
  recording?.end(false);
  stopPlaying(); // or it would be heard in the clip
  let end = (_keep: boolean) => {};
  const ended = new Promise<boolean>((done) => (end = done));
  const clip = run(ended, tellSeconds).finally(() => {
    if (recording?.clip === clip) recording = undefined;
  });
  recording = { end, clip };
  return clip;
}

async function run(ended: Promise<boolean>, tellSeconds: (seconds: string) => void): Promise<Clip> {
  const life = new AbortController();
  const opening = VoiceRecording.open(life.signal).catch(() => undefined);
  const isLetGo = await Promise.race([opening.then(() => false), ended.then(() => true)]);
  if (isLetGo) {
    life.abort();
    return (await permissionOf("RECORD_AUDIO")) ? tooShort : { success: true }; // the finger was needed for the user's answer
  }
  const take = await opening;
  if (!take) return { success: false };
  const start = performance.now();
  const seconds = () => (performance.now() - start) / 1000;
  const telling = setInterval(() => tellSeconds(seconds().toFixed(1)), 500);
  const keep = await ended;
  clearInterval(telling);
  const duration = Math.floor(seconds());
  const file = await take.stop();
  life.abort();
  if (!keep || !duration) return tooShort;
  const base64 = (await toDataUrl(file)).split(",")[1] ?? "";
  return { success: true, data: { duration, base64, uri: voiceAddress(base64) } };
}

/** Answers when the clip is there, so that its asker hears of that first. */
export async function endRecording(keep: boolean): Promise<boolean> {
  recording?.end(keep);
  await recording?.clip;
  return true;
}

let playing: HTMLAudioElement | undefined;

/** So long a slow line may interrupt it. */
const isHere = (sound: HTMLAudioElement) =>
  new Promise((done) => {
    for (const event of ["canplaythrough", "pause", "error"]) sound.addEventListener(event, done, { once: true });
  });

/** A message's address, the path of a file, or the sound itself as Base64. Answers once it runs through. */
export async function playSound(voice: string): Promise<string> {
  playing?.pause();
  const file = takeFile(voice);
  playing = new Audio(file ? await toDataUrl(file) : /^(https?|data|blob):/.test(voice) ? voice : voiceAddress(voice));
  await Promise.all([playing.play(), isHere(playing)]);
  return "";
}

export function stopPlaying(): boolean {
  playing?.pause();
  playing = undefined;
  return true;
}
