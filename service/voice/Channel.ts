import type { VoiceNotice } from "../../wire/voice";
import type { VoicePeer } from "./VoicePeer";
import type { VoicePacket } from "./VoiceTrack";

/** The listeners of a sound: everybody, nobody, or these users. */
type Listeners = boolean | ReadonlySet<number>;
const isFor = (listeners: Listeners, { uid }: VoicePeer) => (typeof listeners === "boolean" ? listeners : listeners.has(uid));

/** The members of a voice channel, and how loud each one speaks. */
export class Channel {
  readonly members = new Map<number, VoicePeer>();
  /** Uids of simulated people in the channel, whose voices are recordings. */
  readonly guests = new Set<number>();
  /**
   * How loud each member heard each speaker since the last list. Kept per member, as some may hear only the beginning of a
   * sentence.
   */
  #volumes = new WeakMap<VoicePeer, Map<number, number>>();
  /** Members whose last list of volumes contained a voice. */
  readonly #listening = new WeakSet<VoicePeer>();

  /** All who are present, real and simulated. */
  get people() {
    return [...[...this.members.values()].filter(({ isConnected }) => isConnected).map(({ uid }) => uid), ...this.guests];
  }

  /** Sends a sound to all other members, or to some. */
  hear(uid: number, source: object, sound: VoicePacket, listeners: Listeners) {
    if (!listeners) return;
    for (const member of this.members.values()) {
      if (!isFor(listeners, member)) continue;
      this.#note(member, uid, sound.volume);
      if (member.uid !== uid) member.hear(uid, source, sound);
    }
  }

  #note(member: VoicePeer, uid: number, volume: number) {
    const volumes = this.#volumes.get(member) ?? new Map<number, number>();
    this.#volumes.set(member, volumes.set(uid, Math.max(volumes.get(uid) ?? 0, volume)));
  }

  tell(notice: VoiceNotice, except?: VoicePeer) {
    for (const member of this.members.values()) if (member !== except && member.isConnected) member.tell(notice);
  }

  /** Sends each member the volumes of the voices that he heard. An empty list ends the display after the last voice. */
  tellVolumes() {
    for (const member of this.members.values()) {
      const volumes = [...(this.#volumes.get(member) ?? [])].filter(([, volume]) => volume > 0);
      if (volumes.length || this.#listening.has(member)) member.tell({ volumes });
      if (volumes.length) this.#listening.add(member);
      else this.#listening.delete(member);
    }
    this.#volumes = new WeakMap();
  }
}
