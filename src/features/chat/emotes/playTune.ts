let player: AudioContext | undefined;

const steps = [0, 2, 4, 5, 7, 9, 11, 12, 14];
const beat = 0.11;

/** Plays a tune in numbered notation: 1 is do, 8 the do above it, a dash a rest. Silent if the phone allows no audio. */
export async function playTune(tune: string, life: AbortSignal) {
  player ??= new AudioContext();
  if (player.state === "suspended") await Promise.race([player.resume(), new Promise((done) => setTimeout(done, 300))]);
  if (player.state !== "running" || life.aborted) return;
  for (const [index, note] of [...tune].entries()) {
    const step = steps[Number(note) - 1];
    if (step === undefined) continue;
    const start = player.currentTime + index * beat;
    const tone = new OscillatorNode(player, { type: "triangle", frequency: 440 * 2 ** ((step + 3) / 12) });
    const volume = new GainNode(player, { gain: 0 });
    volume.gain.setValueAtTime(0.22, start);
    volume.gain.exponentialRampToValueAtTime(0.001, start + 3 * beat);
    tone.connect(volume).connect(player.destination);
    tone.start(start);
    tone.stop(start + 3 * beat);
    life.addEventListener("abort", () => tone.stop(), { once: true });
  }
}
