import { makeAutoObservable } from "mobx";
import { type EventMap, eventCenter } from "../../../base/events";
import { System } from "../../../base/phone/System";
import { toInt, toMap } from "../../../base/read";
import { every } from "../../../toolkit/timers";
import { R } from "../R";

const length = 30;

/** The service warns this user of the rules. The seconds run only while a chat is open, and go on in the next one. */
class ChatWarning {
  left = 0;
  /** He offers skills, which has rules of its own. */
  isCompanion = false;
  #chats = 0;
  #seen = new AbortController();

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get rules() {
    return this.isCompanion
      ? { name: R.string("chat_skill_auth_user"), url: `${System.domain}help?q=k3` }
      : { name: R.string("chat_user_code_of_onduct"), url: `${System.domain}help?q=k12` };
  }

  /** For each chat, as long as it is open. */
  watch(life: AbortSignal) {
    if (!this.#chats++) {
      this.#seen = new AbortController();
      every(1000, this.#seen.signal, this.tick);
    }
    eventCenter.addListener("im.cmd", this.hear, life);
    life.addEventListener("abort", () => --this.#chats || this.#seen.abort(), { once: true });
  }

  forget() {
    this.left = 0;
  }

  private tick() {
    if (this.left) this.left--;
  }

  private hear({ name, data, message }: EventMap["im.cmd"]) {
    if (name !== "chat.warning" || !System.isSystemUser(toInt(message.senderUserId))) return;
    this.left = length;
    this.isCompanion = toInt(toMap(data).god) > 0;
  }
}

export const chatWarning = new ChatWarning();
eventCenter.addListener("event.logout", chatWarning.forget);
