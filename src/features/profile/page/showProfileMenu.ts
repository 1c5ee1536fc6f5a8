import { getManager } from "../../../base/managers";
import { showMenu } from "../../../kit/dialogs/showMenu";
import { blockMenuItem } from "../../../kit/people/blockMenuItem";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { ProfilePageModel } from "./ProfilePageModel";

/** Opens the menu behind the three dots of a profile page. */
export async function showProfileMenu(model: ProfilePageModel) {
  const { uid, profile } = model;
  const block = await blockMenuItem(uid, profile.refresh);
  const follows = !model.isFollowed; // as the menu says, even if the state changes while it is open
  const items = [
    { label: R.string("report"), run: () => stack.push("/report", { uid }) },
    { label: R.string(follows ? "attention" : "cancel_attention"), run: () => model.turn(follows) },
    block,
    { label: R.string("share"), run: () => getManager("settings").share(uid) },
  ];
  await showMenu(items, { title: `${profile.value?.name ?? ""}(${uid})` });
}
