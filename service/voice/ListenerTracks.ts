import { type VoicePacket, VoiceTrack } from "./VoiceTrack";

/** How many voices a listener hears at the same time. Each is a track of his connection. */
export const maxAudibleVoices = 10;

/**
 * The voices that one listener hears. Their packets are numbered per listener: gaps would show his browser that others hear
 * more.
 */
export class ListenerTracks {
  readonly #lines = Array.from({ length: maxAudibleVoices }, () => new VoiceTrack());

  /** Assigns a new speaker to the track that was silent longest. */
  hear(uid: number, source: object, sound: VoicePacket) {
    const line = this.#lines.find((line) => line.uid === uid) ?? this.#lines.reduce((a, b) => (b.usedAt < a.usedAt ? b : a));
    line.uid = uid;
    return { track: this.#lines.indexOf(line), numbers: line.renumber(source, sound, performance.now()) };
  }
}
