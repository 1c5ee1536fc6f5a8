import { getManager, hasManager } from "../../../base/managers";
import { showMenu } from "../../../kit/dialogs/showMenu";
import { blockMenuItem } from "../../../kit/people/blockMenuItem";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { ProfilePageModel } from "./ProfilePageModel";

/** What the user may do about somebody, behind the three dots of his page. */
export async function showProfileMenu(model: ProfilePageModel) {
  const { uid, profile } = model;
  const block = await blockMenuItem(uid, profile.refresh);
  const follows = !model.isFollowed; // as the line says, whatever is learnt while it is read
  const items = [
    { label: R.string("report"), run: () => stack.push("/report", { uid }) },
    { label: R.string(follows ? "attention" : "cancel_attention"), run: () => model.turn(follows) },
    block,
    ...(hasManager("settings", "share") ? [{ label: R.string("share"), run: () => getManager("settings").share(uid) }] : []),
  ];
  await showMenu(items, { title: `${profile.value?.name ?? ""}(${uid})` });
}
