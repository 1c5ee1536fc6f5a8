import { Config, setting } from "../../base/phone/Config";
import { fromJson, toInt, toList } from "../../base/read";
import { Session } from "../../base/session/Session";
import { loadFamiliarUids } from "./conversationsApi";

/** The people whom an account knows, as JSON. */
const familiarTo = (uid: number) => setting(`message.familiar.${uid}`, { of: "phone", secret: false });

/** The people whom the user knows, until he logs out. Starts with the stored ones of the last time. */
export class FamiliarUsers {
  /** The ids of these people. Undefined until they are loaded, unless an earlier start has stored them. */
  #uids: ReadonlySet<number> | undefined;
  /** Whether the ids have to be loaded again. */
  isOld = true;

  constructor(
    readonly login: AbortSignal,
    readonly onChange: () => void,
  ) {
    const last = Config.get(familiarTo(Session.uid));
    if (last) this.#uids = new Set(toList(fromJson(last)).map((uid) => toInt(uid)));
  }

  get isKnown() {
    return this.#uids !== undefined;
  }

  get uids(): ReadonlySet<number> {
    return this.#uids ?? new Set();
  }

  async refresh() {
    const key = familiarTo(Session.uid);
    this.isOld = false;
    const uids = await loadFamiliarUids(this.login).catch(() => undefined);
    if (!uids) this.isOld = true;
    if (this.login.aborted || !uids || (this.isKnown && JSON.stringify(uids) === Config.get(key))) return;
    this.#uids = new Set(uids);
    this.onChange();
    await Config.set(key, JSON.stringify(uids));
  }
}
