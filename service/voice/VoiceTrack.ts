/** An Opus packet of 20 ms, with the sequence number and timestamp from its speaker's client. */
export interface VoicePacket {
  payload: Buffer;
  sequenceNumber: number;
  timestamp: number;
  /** 0 to 255. */
  volume: number;
}

/**
 * If a listener was sent nothing for this many milliseconds, his sequence numbers continue without a gap. A gap would look like
 * lost packets.
 */
const pause = 1000;

/** One audio track of a listener. Its sequence numbers continue when the speaker changes, or else browsers play nothing. */
export class VoiceTrack {
  uid = 0;
  usedAt = 0;
  #source: object | undefined;
  #sequence = 0;
  #time = 0;
  #sequenceShift = 0;
  #timeShift = 0;

  /** `source`: the track or clip that the sound comes from. */
  renumber(source: object, { sequenceNumber, timestamp }: VoicePacket, now: number) {
    if (source !== this.#source || now - this.usedAt > pause) {
      this.#source = source;
      this.#sequenceShift = this.#sequence + 1 - sequenceNumber;
      this.#timeShift = this.#time + Math.max(960, Math.round((now - this.usedAt) * 48)) - timestamp;
    }
    this.usedAt = now;
    this.#sequence = (sequenceNumber + this.#sequenceShift) & 0xffff;
    this.#time = (timestamp + this.#timeShift) >>> 0;
    return { sequenceNumber: this.#sequence, timestamp: this.#time };
  }
}
