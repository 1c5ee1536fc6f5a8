import type { VoiceNotice } from "../../wire/voice";
import type { VoicePacket } from "./VoiceLine";
import type { VoicePeer } from "./VoicePeer";

/** All, nobody or some. */
type Listeners = boolean | ReadonlySet<number>;
const isFor = (listeners: Listeners, { uid }: VoicePeer) => (typeof listeners === "boolean" ? listeners : listeners.has(uid));

/** Who listens to each other, and who speaks now. */
export class Channel {
  readonly members = new Map<number, VoicePeer>();
  /** People without a browser, for whom the service speaks. */
  readonly guests = new Set<number>();
  /** How loud each has heard whom since his last list: of a voice that goes on, some may hear the beginning alone. */
  #volumes = new WeakMap<VoicePeer, Map<number, number>>();
  /** Whose meters are not down. */
  readonly #listening = new WeakSet<VoicePeer>();

  /** Who is there, with and without a browser. */
  get people() {
    return [...[...this.members.values()].filter(({ isConnected }) => isConnected).map(({ uid }) => uid), ...this.guests];
  }

  /** Passes a sound on to all others, or to some. */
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

  /** Twice a second. The last list is empty, so that all meters go down. Nobody learns of voices that are not for him. */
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
