/*
 * Loads the friends for a picker and sends a private message to each one who is chosen. The loader
 * also keeps the invitation that came in the same reply, and `submit` builds its messages from it,
 * so nothing can be sent before a list has loaded.
 */
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { FriendPicker } from "../../../kit/people/FriendPicker";
import { deliverMessage } from "../../../link/im/deliverMessage";
import { ownSender } from "../../../link/im/invitationsApi";
import { MessageContent } from "../../../link/im/MessageContent";
import type { Entry } from "../../../toolkit/PageStack";
import { type InvitableFriend, type Invitation, loadInvitableFriends } from "./inviteApi";
import { R } from "./R";

/** Invites friends into a room, each with a message of his own. */
export class RoomInviteModel {
  readonly picker: FriendPicker<InvitableFriend>;
  readonly submit: AsyncAction<[]>;
  #invitation: Invitation | undefined;

  constructor({ args, life, close }: Entry<{ rid: number }>) {
    this.picker = new FriendPicker(life, async (signal) => {
      const { friends, invitation } = await loadInvitableFriends(args.rid, signal);
      this.#invitation = invitation;
      return friends;
    });
    this.submit = new AsyncAction(async () => {
      const { chosen, toggle } = this.picker;
      if (!chosen.length) return Toast.show(R.string("room_choose_less_friend"));
      // A room id of 0 is treated like an invitation that never arrived, so that no message goes
      // out without a room to enter.
      if (!this.#invitation?.rid) throw new Error(R.string("server_return_error_retry"));
      // Messages go out one after another. A failed one ends the action here, so the page neither
      // claims success nor closes.
      for (const friend of chosen) {
        await deliverMessage("private", `${friend.uid}`, messageFor(this.#invitation));
        toggle(friend); // deselects him, so that a retry after a failure invites only the others
      }
      Toast.show(R.string("room_had_send"));
      close();
    });
  }
}

/**
 * `content` is the text to read, and `extra` carries the room's data as JSON. The invitation is
 * spread after `type`, so a field of that name in it would replace "invite_room".
 */
const messageFor = (invitation: Invitation) =>
  new MessageContent({
    type: "text",
    user: ownSender(),
    content: R.string("room_who_invite_join_room", Session.name ?? "", invitation.name),
    extra: JSON.stringify({ type: "invite_room", ...invitation, from: Session.uid }),
  });
