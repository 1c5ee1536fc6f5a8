import type { VoiceNotice } from "../../wire/voice";
import type { Member } from "./Member";
import type { Sound } from "./VoiceLine";

/** All, nobody or some. */
type Listeners = boolean | ReadonlySet<number>;
const isFor = (listeners: Listeners, { uid }: Member) => (typeof listeners === "boolean" ? listeners : listeners.has(uid));

/** Who listens to each other, and who speaks now. */
export class Channel {
  readonly members = new Map<number, Member>();
  /** People without a browser, for whom the service speaks. */
  readonly guests = new Set<number>();
  readonly #volumes = new Map<number, { volume: number; listeners: Listeners }>();
  /** Whose meters are not down. */
  readonly #listening = new WeakSet<Member>();

  /** Who is there, with and without a browser. */
  get people() {
    return [...[...this.members.values()].filter(({ isConnected }) => isConnected).map(({ uid }) => uid), ...this.guests];
  }

  /** Passes a sound on to all others, or to some. */
  hear(uid: number, source: object, sound: Sound, listeners: Listeners) {
    if (!listeners) return;
    const volume = Math.max(this.#volumes.get(uid)?.volume ?? 0, sound.volume);
    this.#volumes.set(uid, { volume, listeners });
    for (const member of this.members.values()) {
      if (member.uid !== uid && isFor(listeners, member)) member.hear(uid, source, sound);
    }
  }

  tell(notice: VoiceNotice, except?: Member) {
    for (const member of this.members.values()) if (member !== except && member.isConnected) member.tell(notice);
  }

  /** Twice a second. The last list is empty, so that all meters go down. Nobody learns of voices that are not for him. */
  tellVolumes() {
    const loud = [...this.#volumes].filter(([, { volume }]) => volume > 0);
    this.#volumes.clear();
    for (const member of this.members.values()) {
      const heard = loud.filter(([, { listeners }]) => isFor(listeners, member));
      if (heard.length || this.#listening.has(member)) member.tell({ volumes: heard.map(([uid, { volume }]) => [uid, volume]) });
      if (heard.length) this.#listening.add(member);
      else this.#listening.delete(member);
    }
  }
}
