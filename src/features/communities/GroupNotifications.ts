import { makeAutoObservable, runInAction } from "mobx";
import { Im } from "../../link/im/Im";

/** Whether the phone tells of what is written in a group. */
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

  /** The switch moves with the phone's answer. Tells whether it did as it was told. */
  async turn(wished: boolean): Promise<boolean> {
    await Im.setConversationNotificationStatus("group", this.#groupId, !wished);
    await this.#learn();
    return this.isOn === wished;
  }
}
