let context: AudioContext | undefined;

/** The sound of something hard on wood. A higher pitch sounds smaller and lighter. */
export function playKnock(pitch: number) {
  context ??= new AudioContext();
  if (context.state === "suspended") void context.resume();
  const now = context.currentTime;
  const tone = new OscillatorNode(context, { type: "triangle", frequency: pitch });
  const volume = new GainNode(context, { gain: 0.35 });
  tone.frequency.exponentialRampToValueAtTime(pitch / 2.4, now + 0.07);
  volume.gain.exponentialRampToValueAtTime(0.001, now + 0.11);
  tone.connect(volume).connect(context.destination);
  tone.start(now);
  tone.stop(now + 0.12);
}
