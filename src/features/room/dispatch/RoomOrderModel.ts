/*
 * Keeps the state of an order while the host fills it in, and sends it. Choosing a category loads
 * its services and picks the default one, which in turn resets the push targets. Answers that
 * arrive after the category or service has changed are dropped. Sending closes the page with the
 * order's id; without a service it does nothing.
 */
import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { toSerial } from "../../../base/read";
import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import { ChatRoomData } from "../session/ChatRoomData";
import { type Category, type DispatchService, loadPushGroups, loadServices, type PushGroup, sendDispatch } from "./dispatchApi";
import type { PushTarget } from "./PushChoice";
import { R } from "./R";

/** Finds the order if only the response was lost, because another try would call companions twice. */
async function findSent(error: unknown): Promise<Serial> {
  // The id is read from the room's data after its config has been loaded anew. If the error is of
  // another kind, the load fails or no id is there, the first error is thrown on.
  const room = ChatRoomData.instance;
  if (isOutcomeUnknown(error) && (await room?.loadConfig())) {
    const id = toSerial(room?.data.get("senderId"));
    if (id) return id;
  }
  throw error;
}

type Own = Pick<Entry<{ rid: number; uid: number }, Serial>, "args" | "life" | "close">;

/** The order of a boss, as the host sends it to companions. */
export class RoomOrderModel {
  category: Category | undefined = undefined;
  services: readonly DispatchService[] = [];
  service: DispatchService | undefined = undefined;
  /** The services whose companions are told of the order. */
  targets: readonly PushTarget[] = [];
  /** The wanted sex of the companion. 0: any. */
  sex = 0;
  description = "";
  readonly send = new AsyncAction(() => this.#send());
  readonly openPush = new AsyncAction((choose: (groups: readonly PushGroup[]) => PromiseLike<PushTarget[] | undefined>) =>
    this.#push(choose),
  );
  readonly #own: Own;
  #groups: readonly PushGroup[] = [];

  constructor(own: Own) {
    this.#own = own;
    // These are replaced as a whole and never changed in place, so tracking the reference is
    // enough. The binding lets the view pass methods such as describe on their own.
    const refs = { category: observableRef, services: observableRef, service: observableRef, targets: observableRef };
    makeAutoObservable(this, { ...refs, send: false, openPush: false }, { autoBind: true });
  }

  /** Drops the earlier category's services, so that nothing is sent until the new ones are loaded. */
  async setCategory(category: Category) {
    // Choosing the same category again keeps the service and targets, but loads again if no
    // service is there yet.
    if (category.cid === this.category?.cid && this.service) return;
    this.category = category;
    this.services = [];
    this.service = undefined;
    this.targets = [];
    await this.loadServices();
  }

  async loadServices() {
    const { category } = this;
    if (!category) return;
    try {
      const { services, usual } = await loadServices(category.cid, this.#own.life);
      // The host may have chosen another category during the request; its own load sets the
      // services then.
      if (category !== this.category) return;
      // Without a default service nothing is set, so sending stays impossible.
      if (!usual) return Toast.show(R.string("room_data_issus"));
      runInAction(() => (this.services = services));
      this.setService(usual);
    } catch (error) {
      if (category === this.category) showError(error);
    }
  }

  setService(service: DispatchService) {
    // Choosing the current service again must not reset the targets.
    if (service.id === this.service?.id) return;
    this.service = service;
    this.targets = [{ id: service.id, label: service.name }];
  }

  setSex(sex: number) {
    this.sex = sex;
  }

  describe(text: string) {
    this.description = text;
  }

  async #push(choose: (groups: readonly PushGroup[]) => PromiseLike<PushTarget[] | undefined>) {
    // Groups are loaded once for this model; an empty list is asked for again next time.
    if (!this.#groups.length) this.#groups = await abortIfLeft(loadPushGroups(this.#own.life));
    const { service } = this;
    const targets = await choose(this.#groups);
    // Undefined keeps the old targets, while an empty list replaces them. A choice made for an
    // earlier service is dropped.
    if (targets && service === this.service) runInAction(() => (this.targets = targets));
  }

  async #send() {
    const { service, targets, sex, description } = this;
    if (!service) return;
    const { args, close } = this.#own;
    // The ordered service is always told, and no id goes out twice: targets 31 and 40 with service
    // 12 give [31, 40, 12].
    const push = [...new Set([...targets.map(({ id }) => id), service.id])];
    close(await sendDispatch({ ...args, cid: service.id, push, sex, description }).catch(findSent));
  }
}
