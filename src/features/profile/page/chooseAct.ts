/*
 * Builds the menu of actions for one person from the page's model, then shows it. The follow label
 * is chosen before the menu opens.
 */
import { getManager, hasManager } from "../../../base/managers";
import { showMenu } from "../../../kit/dialogs/showMenu";
import { blockItem } from "../../../kit/people/blockItem";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { ImageModel } from "./ImageModel";

/** What the user may do about somebody, behind the three dots of his page. */
export async function chooseAct(model: ImageModel) {
  const { uid, isFollowed, follow, profile } = model;
  // The block entry is awaited in the middle of the list, so the menu opens only once that entry
  // is ready.
  const items = [
    { label: R.string("report"), run: () => stack.push("/report", { uid }) },
    { label: R.string(isFollowed ? "cancel_attention" : "attention"), run: follow.run },
    await blockItem(uid, profile.refresh),
    ...(hasManager("settings", "share") ? [{ label: R.string("share"), run: () => getManager("settings").share(uid) }] : []),
  ];
  await showMenu(items, { title: `${profile.value?.name ?? ""}(${uid})` });
}
