import { makeAutoObservable, runInAction } from "mobx";
import { Im } from "../../link/im/Im";

/** Whether the phone notifies the user of messages in a group. */
export class GroupNotifications {
  isOn = true;
  readonly #groupId: string;

  constructor(groupId: number) {
    this.#groupId = `${groupId}`;
    makeAutoObservable(this, {}, { autoBind: true });
    this.#learn().catch(console.warn);
  }

  async #learn() {
    const isOn = await Im.getConversationNotificationStatus("group", this.#groupId);
    runInAction(() => (this.isOn = isOn));
  }

  /** Sets the notifications, then shows what the phone reports. Returns whether this is what was wished. */
  async turn(wished: boolean): Promise<boolean> {
    await Im.setConversationNotificationStatus("group", this.#groupId, !wished);
    await this.#learn();
    return this.isOn === wished;
  }
}
