import type { VoiceNotice } from "../../wire/voice";
import { Line, type Sound } from "./Line";
import type { Member } from "./Member";

/** How many voices a listener hears at once; each is one track of its connection. */
export const lineCount = 10;

/** Who listens to each other, and who speaks now. */
export class Channel {
  readonly members = new Map<number, Member>();
  /** People without a browser, for whom the service speaks. */
  readonly guests = new Set<number>();
  readonly #lines = Array.from({ length: lineCount }, () => new Line());
  readonly #volumes = new Map<number, number>();
  #someoneSpoke = false;

  /** Passes a sound on to everybody else. Whoever speaks anew takes the line that was silent longest. */
  hear(uid: number, source: object, sound: Sound) {
    this.#volumes.set(uid, Math.max(this.#volumes.get(uid) ?? 0, sound.volume));
    const line = this.#lines.find((line) => line.uid === uid) ?? this.#lines.reduce((a, b) => (b.usedAt < a.usedAt ? b : a));
    line.uid = uid;
    const numbers = line.renumber(source, sound);
    const index = this.#lines.indexOf(line);
    for (const member of this.members.values()) if (member.uid !== uid) member.hear(index, numbers, sound.payload);
  }

  tell(notice: VoiceNotice, except?: Member) {
    for (const member of this.members.values()) if (member !== except) member.tell(notice);
  }

  /** Twice a second. The last list is empty, so that all meters go down. */
  tellVolumes() {
    const volumes = [...this.#volumes].filter(([, volume]) => volume > 0);
    if (volumes.length || this.#someoneSpoke) this.tell({ volumes });
    this.#someoneSpoke = volumes.length > 0;
    this.#volumes.clear();
  }
}
