import { Config, setting } from "../../../../base/phone/Config";
import { fromJson, toInt, toList, toObject, toText } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";

/** How far the user has read in a script's running step, and what he has chosen in it. */
const leftOff = setting("Juben.LeftOff", { of: "phone", secret: false });

type Picks = [question: number, options: number[]][];

/** Whoever closes the app in the middle of a step finds it as he left it. Only the last step is kept. */
export class ReadingProgress {
  readonly #step: string;

  constructor(step: string) {
    this.#step = `${Session.uid} ${step}`;
    if (!this.#known.step) this.#keep({}); // another step of another evening may have the same name
  }

  get #known() {
    const known = toObject(fromJson(Config.get(leftOff)));
    return toText(known.step) === this.#step ? known : {};
  }
  #keep = (news: object) => Config.set(leftOff, JSON.stringify({ ...this.#known, step: this.#step, ...news }));

  get top() {
    return toInt(this.#known.top);
  }
  set top(top: number) {
    this.#keep({ top });
  }

  get picks(): Picks {
    return toList(this.#known.picks).map((pick) => {
      const [question, options] = toList(pick);
      return [toInt(question), toList(options).map((option) => toInt(option))];
    });
  }
  set picks(picks: Picks) {
    this.#keep({ picks });
  }
}
