import { makeAutoObservable, reaction } from "mobx";
import { type EventMap, eventCenter } from "../../../base/events";
import { System } from "../../../base/phone/System";
import { toInt, toObject } from "../../../base/read";
import { runEvery } from "../../../toolkit/timers";
import { R } from "../R";

const length = 30;

/** The service's warning about the rules, shown for 30 seconds. The time runs only while a chat is open. */
class ChatWarning {
  left = 0;
  /** Whether the user is a companion. Companions have rules of their own. */
  isCompanion = false;
  private chats = 0;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    let seen = new AbortController();
    reaction(
      () => this.left > 0 && this.chats > 0,
      (isSeen) => {
        seen.abort();
        seen = new AbortController();
        if (isSeen) runEvery(1000, seen.signal, this.tick);
      },
    );
  }

  get rules() {
    return this.isCompanion
      ? { name: R.string("chat_skill_auth_user"), url: `${System.domain}help?q=k3` }
      : { name: R.string("chat_user_code_of_onduct"), url: `${System.domain}help?q=k12` };
  }

  /** Called by each chat, for the time that it is open. */
  watch(life: AbortSignal) {
    this.chats++;
    eventCenter.addListener("im.cmd", this.handleMessage, life);
    life.addEventListener("abort", this.leave, { once: true });
  }

  forget() {
    this.left = 0;
  }

  private leave() {
    this.chats--;
  }

  private tick() {
    this.left--;
  }

  private handleMessage({ name, data, message }: EventMap["im.cmd"]) {
    if (name !== "chat.warning" || !System.isSystemUser(toInt(message.senderUserId))) return;
    this.left = length;
    this.isCompanion = toInt(toObject(data).god) > 0;
  }
}

export const chatWarning = new ChatWarning();
eventCenter.addPermanentListener("event.logout", chatWarning.forget);
