/*
 * Holds the friends who can be shown for a family, and sends an invitation as a private message
 * that carries the family's data as JSON. Invitations share one loading of the family, kept as a
 * promise, so that those started together wait for the same request. A friend is marked as invited
 * before the message goes out, and loses the mark if sending fails.
 */
import { makeAutoObservable, observable, runInAction } from "mobx";
import { Session } from "../../../base/session/Session";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { Query } from "../../../kit/loading/Query";
import { deliverMessage } from "../../../link/im/deliverMessage";
import { ownSender } from "../../../link/im/invitationsApi";
import { MessageContent } from "../../../link/im/MessageContent";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { type Family, type FamilyFriend, loadFamily, loadFamilyFriends } from "./familyApi";

/** Invites friends into a family, each with a message of his own. */
export class FamilyInviteModel {
  chosen: 1 | 2 | undefined = undefined;
  readonly friends: Query<FamilyFriend[]>;
  readonly #invited = observable.set<number>();
  readonly #groupId: number;
  readonly #life: AbortSignal;
  #family: Promise<Family> | undefined;

  constructor({ args: { groupId }, life }: Entry<{ groupId: number }>) {
    this.#groupId = groupId;
    this.#life = life;
    this.friends = new Query(life, (signal) => loadFamilyFriends(groupId, signal));
    makeAutoObservable(this, { friends: false }, { autoBind: true });
  }

  /** The sex of the friends that are shown. At first women, unless all friends are men. */
  get sex(): 1 | 2 {
    const friends = this.friends.value ?? [];
    // Until the friends have loaded this is 2; it can turn to 1 when a list without any 2 arrives,
    // but not after the user has chosen.
    return this.chosen ?? (friends.some(({ sex }) => sex === 2) || !friends.length ? 2 : 1);
  }

  show(sex: 1 | 2) {
    this.chosen = sex;
  }

  isInvited(uid: number) {
    return this.#invited.has(uid);
  }

  /** Loads the family once for all invitations. */
  #learn() {
    this.#family ??= loadFamily(this.#groupId, this.#life).catch((error) => {
      // Forgets the failed promise, so that the next invitation loads again instead of failing
      // with it.
      this.#family = undefined;
      if (this.#life.aborted) throw error;
      throw new Error(R.string("fleet_info_load_failed"));
    });
    return this.#family;
  }

  /** Sends an invitation. If that fails, loads the family again, and retries if its name or cover has changed. */
  async #send(uid: string) {
    const message = messageFor(await this.#learn());
    // Nothing is sent if the page's life ended while the family was loading.
    this.#life.throwIfAborted();
    await deliverMessage("private", uid, message).catch(async (error) => {
      this.#family = undefined;
      const renewed = messageFor(await this.#learn());
      // Equal JSON means that the first message was up to date, so its own error is passed on and
      // there is no second attempt.
      if (renewed.extra === message.extra) throw error;
      await deliverMessage("private", uid, renewed);
    });
  }

  async invite({ uid }: FamilyFriend) {
    if (this.#invited.has(uid)) return;
    // No await lies between the check and this mark, so a second tap finds the mark and sends
    // nothing.
    this.#invited.add(uid);
    try {
      await this.#send(`${uid}`);
      Toast.show(R.string("fleet_send"));
    } catch (error) {
      // Code after an await runs outside the MobX action that began the method, so this change
      // needs its own.
      runInAction(() => this.#invited.delete(uid));
      showError(error);
    }
  }
}

const messageFor = ({ id, name, prefix, icon, tagValue }: Family) =>
  new MessageContent({
    type: "text",
    user: ownSender(),
    content: (Session.name ?? "") + R.string("invite_to_fleet") + name,
    extra: JSON.stringify({ type: "invite_fleet", name, prefix, icon, tagName: tagValue, groupId: id, from: Session.uid }),
  });
