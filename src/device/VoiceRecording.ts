import { openMicrophone, permissionOf } from "./permissions";

const formats = ["audio/mp4;codecs=mp4a.40.2", "audio/webm;codecs=opus", "audio/mp4"];

/** One recording of the microphone. It goes on until `stop`, or until its life ends, which throws it away. */
export class VoiceRecording {
  readonly #recorder: MediaRecorder;
  readonly #parts: Blob[] = [];
  /** A phone that takes the microphone away, for a call or with a headset, ends the recording by itself. */
  readonly #isWhole: Promise<unknown>;
  readonly #analyser: AnalyserNode;
  readonly #wave = new Float32Array(512);
  readonly #end: () => void;

  private constructor(stream: MediaStream, life: AbortSignal) {
    const mimeType = formats.find((format) => MediaRecorder.isTypeSupported(format)) ?? "";
    this.#recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 32_000 });
    this.#recorder.ondataavailable = ({ data }) => this.#parts.push(data);
    this.#isWhole = new Promise((done) => (this.#recorder.onstop = done));
    const context = new AudioContext();
    this.#analyser = new AnalyserNode(context, { fftSize: this.#wave.length });
    context.createMediaStreamSource(stream).connect(this.#analyser);
    let isOver = false;
    this.#end = () => {
      if (isOver) return;
      isOver = true;
      for (const track of stream.getTracks()) track.stop();
      void context.close();
    };
    life.addEventListener("abort", this.#end, { once: true });
    this.#recorder.start();
  }

  /** May ask the user for the microphone, which takes as long as he likes. Nothing starts once `life` has ended. */
  static async open(life: AbortSignal): Promise<VoiceRecording> {
    const stream = await openMicrophone({ channelCount: 1 });
    if (!life.aborted) return new VoiceRecording(stream, life);
    for (const track of stream.getTracks()) track.stop();
    throw life.reason;
  }

  /** As `open`, but starts nothing when it had to ask: the finger has left the button to answer. */
  static async start(life: AbortSignal): Promise<VoiceRecording | "permission_granted"> {
    const before = await permissionOf("RECORD_AUDIO");
    const take = await VoiceRecording.open(life);
    if (before) return take;
    take.#end();
    return "permission_granted";
  }

  /** How loud it is now, from 0 to 1. */
  get level(): number {
    this.#analyser.getFloatTimeDomainData(this.#wave);
    const power = this.#wave.reduce((sum, value) => sum + value * value, 0) / this.#wave.length;
    return Math.min(1, Math.sqrt(power) * 4);
  }

  /** The encoded file. */
  async stop(): Promise<File> {
    if (this.#recorder.state !== "inactive") this.#recorder.stop();
    await this.#isWhole;
    this.#end();
    const type = this.#recorder.mimeType.split(";")[0] ?? "";
    return new File(this.#parts, `voice.${type === "audio/mp4" ? "m4a" : "webm"}`, { type });
  }
}
