import { Config, setting } from "../../base/phone/Config";
import { fromJson, toInt, toList } from "../../base/read";
import { Session } from "../../base/session/Session";
import { loadFamiliar } from "./conversationsApi";

/** Whom an account knows, as JSON. */
const familiarTo = (uid: number) => setting(`message.familiar.${uid}`, { of: "phone", secret: false });

/** Whom the user knows, for as long as he is logged in. Until the service answers it is whom he knew the last time. */
export class FamiliarUsers {
  /** Undefined until somebody has told. */
  #uids: ReadonlySet<number> | undefined;
  /** They may be others by now. */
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
    const uids = await loadFamiliar(this.login).catch(() => undefined);
    if (!uids) this.isOld = true;
    if (this.login.aborted || !uids || (this.isKnown && JSON.stringify(uids) === Config.get(key))) return;
    this.#uids = new Set(uids);
    this.onChange();
    await Config.set(key, JSON.stringify(uids));
  }
}
