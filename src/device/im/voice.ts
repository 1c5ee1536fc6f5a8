import { takeFile } from "../files";
import { permissionOf } from "../permissions";
import { VoiceRecording } from "../VoiceRecording";
import { toDataUrl, voiceDataUrl } from "./media";
import { voicePlayer } from "./voicePlayer";

interface Clip {
  success: boolean;
  data?: { duration: number; base64: string; uri: string };
}
const tooShort: Clip = { success: true, data: { duration: 0, base64: "", uri: "" } };

let recording: { end(keep: boolean): void; clip: Promise<Clip> } | undefined;

/** Records a clip and returns it at the end. A cancelled one has length 0, one that never began has no data. */
export function recordClip(tellSeconds: (seconds: string) => void): Promise<Clip> {
  recording?.end(false);
  stopPlaying(); // or else it would be heard in the clip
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
    // state 0: the user released the button to answer the permission dialog, so nothing was recorded
    return (await permissionOf("RECORD_AUDIO")) ? tooShort : { success: true };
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
  return { success: true, data: { duration, base64, uri: voiceDataUrl(base64) } };
}

/** Ends the recording. Resolves after `recordClip`, so that the clip arrives first. */
export async function endRecording(keep: boolean): Promise<boolean> {
  recording?.end(keep);
  await recording?.clip;
  return true;
}

let recordingUrl: string | undefined;

/** Plays a URL, the path of a file, or Base64 data. Resolves once it plays without interruption. */
export async function playSound(voice: string): Promise<string> {
  stopPlaying();
  const file = takeFile(voice);
  recordingUrl = file && URL.createObjectURL(file);
  voicePlayer.src = recordingUrl ?? (/^(https?|data|blob):/.test(voice) ? voice : voiceDataUrl(voice));
  // a slow connection may interrupt a sound that has begun
  const isWhole = new Promise<unknown>((done) => {
    voicePlayer.oncanplaythrough = voicePlayer.onpause = voicePlayer.onerror = done;
  });
  await Promise.all([voicePlayer.play(), isWhole]);
  return "";
}

export function stopPlaying(): boolean {
  voicePlayer.pause();
  if (recordingUrl) URL.revokeObjectURL(recordingUrl);
  return true;
}
