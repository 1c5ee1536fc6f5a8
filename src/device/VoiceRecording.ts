import { openMicrophone, permissionOf } from "./permissions";

const formats = ["audio/mp4;codecs=mp4a.40.2", "audio/webm;codecs=opus", "audio/mp4"];

/** One recording of the microphone. `stop` finishes it; the end of its life discards it. */
export class VoiceRecording {
  readonly #recorder: MediaRecorder;
  readonly #parts: Blob[] = [];
  /** Resolves when the recorder has stopped. Phones stop it by themselves for a call or a headset. */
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

  /** Opens the microphone, which may ask the user. Records nothing if `life` has ended meanwhile. */
  static async open(life: AbortSignal): Promise<VoiceRecording> {
    const stream = await openMicrophone({ channelCount: 1 });
    if (!life.aborted) return new VoiceRecording(stream, life);
    for (const track of stream.getTracks()) track.stop();
    throw life.reason;
  }

  /** As `open`, but records nothing if the user had to be asked: his finger has left the button by then. */
  static async start(life: AbortSignal): Promise<VoiceRecording | "permission_granted"> {
    const before = await permissionOf("RECORD_AUDIO");
    const take = await VoiceRecording.open(life);
    if (before) return take;
    take.#end();
    return "permission_granted";
  }

  /** The current volume, from 0 to 1. */
  get level(): number {
    this.#analyser.getFloatTimeDomainData(this.#wave);
    const power = this.#wave.reduce((sum, value) => sum + value * value, 0) / this.#wave.length;
    return Math.min(1, Math.sqrt(power) * 4);
  }

  /** Finishes the recording and returns the encoded file. */
  async stop(): Promise<File> {
    if (this.#recorder.state !== "inactive") this.#recorder.stop();
    await this.#isWhole;
    this.#end();
    const type = this.#recorder.mimeType.split(";")[0] ?? "";
    return new File(this.#parts, `voice.${type === "audio/mp4" ? "m4a" : "webm"}`, { type });
  }
}
