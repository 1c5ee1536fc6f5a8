/*
 * Holds the state of the screen that gives a bag item to a friend: the picker with the loaded
 * friends, and the action that sends the item to the chosen one.
 */
import { giveBagItem } from "../../../kit/bag/bagApi";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { FriendPicker } from "../../../kit/people/FriendPicker";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { SendGiftArgs } from "../register";
import { loadFriends } from "./friendsApi";

/** Gives an item of the user's bag to a friend. */
export class SendGiftModel {
  readonly friends: FriendPicker;
  readonly give: AsyncAction<[]>;

  constructor({ args: { cid, name, num }, life, close }: Entry<SendGiftArgs>) {
    this.friends = new FriendPicker(life, loadFriends, 1);
    this.give = new AsyncAction(async () => {
      const [friend] = this.friends.chosen;
      // Thrown before the request, so nothing is given without a friend.
      if (!friend) throw new Error(R.string("please_select_friend_to_give"));
      await giveBagItem(cid, num, friend.uid);
      // Reached only when the request has succeeded; after a failure the screen stays open for
      // another try.
      Toast.show(`${R.string("have_give_to_friend")}${name}×️${num}`);
      close();
    });
  }
}
