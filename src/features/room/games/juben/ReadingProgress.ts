import { Config, setting } from "../../../../base/phone/Config";
import { fromJson, toInt, toList, toObject, toText } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";

/** The position in the text and the choices in the running step of a script. */
const leftOff = setting("Juben.LeftOff", { of: "phone", secret: false });

type Picks = [question: number, options: number[]][];

/** Restores a step as the user left it when he closed the app. Only the last step is kept. */
export class ReadingProgress {
  readonly #step: string;

  constructor(step: string) {
    this.#step = `${Session.uid} ${step}`;
    if (!this.#known.step) this.#keep({}); // forgets the last stored step, as a later game may have a step of the same name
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
