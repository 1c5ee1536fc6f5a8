import { VoiceLine, type VoicePacket } from "./VoiceLine";

/** How many voices a listener hears at once; each is one track of his connection. */
export const lineCount = 10;

/** What one listener hears. He could read in his browser how many packets he missed, so his lines know only of those that were for him. */
export class Ears {
  readonly #lines = Array.from({ length: lineCount }, () => new VoiceLine());

  /** Whoever speaks anew takes the line that was silent longest. */
  hear(uid: number, source: object, sound: VoicePacket) {
    const line = this.#lines.find((line) => line.uid === uid) ?? this.#lines.reduce((a, b) => (b.usedAt < a.usedAt ? b : a));
    line.uid = uid;
    return { track: this.#lines.indexOf(line), numbers: line.renumber(source, sound, performance.now()) };
  }
}
