import { Take } from "../Take";
import { carry, voiceAddress } from "./media";

interface Clip {
  success: boolean;
  data?: { duration: number; base64: string; uri: string };
}
const none: Clip = { success: true, data: { duration: 0, base64: "", uri: "" } };

let recording: { end(keep: boolean): void; clip: Promise<Clip> } | undefined;

/** Gives the clip when the recording has ended; one that was given up has no length. */
export function record(tellSeconds: (seconds: string) => void): Promise<Clip> {
  recording?.end(false);
  const life = new AbortController();
  let end = (_keep: boolean) => {};
  const ended = new Promise<boolean>((done) => (end = done));
  const clip = run(life, ended, tellSeconds).finally(() => {
    if (recording?.clip === clip) recording = undefined;
  });
  recording = { end, clip };
  return clip;
}

async function run(life: AbortController, ended: Promise<boolean>, tellSeconds: (seconds: string) => void): Promise<Clip> {
  const take = await Take.start(life.signal).catch(() => undefined);
  if (!take) return { success: false };
  if (take === "permission_granted") return none; // the finger was needed for the answer
  const start = performance.now();
  const seconds = () => (performance.now() - start) / 1000;
  const telling = setInterval(() => tellSeconds(seconds().toFixed(1)), 500);
  const keep = await ended;
  clearInterval(telling);
  const duration = Math.floor(seconds());
  const file = await take.stop();
  life.abort();
  if (!keep || !duration) return none;
  const base64 = (await carry(file)).split(",")[1] ?? "";
  return { success: true, data: { duration, base64, uri: voiceAddress(base64) } };
}

/** Answers when the clip is there, so that its asker hears of that first. */
export async function endRecording(keep: boolean): Promise<boolean> {
  recording?.end(keep);
  await recording?.clip;
  return true;
}

let playing: HTMLAudioElement | undefined;

/** An address, or the sound itself as Base64. */
export async function play(voice: string): Promise<string> {
  playing?.pause();
  playing = new Audio(/^(https?|data|blob):/.test(voice) ? voice : voiceAddress(voice));
  await playing.play();
  return "";
}

export function stopPlaying(): boolean {
  playing?.pause();
  playing = undefined;
  return true;
}
