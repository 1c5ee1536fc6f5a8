/** An Opus packet of 20 ms, with its speaker's numbers. */
export interface VoicePacket {
  payload: Buffer;
  sequenceNumber: number;
  timestamp: number;
  /** 0 to 255. */
  volume: number;
}

/** After so many milliseconds a voice begins anew: what lies between was for others, or for nobody. */
const pause = 1000;

/** A voice as one listener gets it. Its numbers run on when another person takes the line over, else browsers stay silent. */
export class VoiceLine {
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
