import { getManager, hasManager } from "../../../base/managers";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { blockItem } from "../../../kit/people/blockItem";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { ImageModel } from "./ImageModel";

/** What the user may do about somebody, behind the three dots of his page. */
export async function chooseAct(model: ImageModel) {
  const { uid, isFollowed, follow, profile } = model;
  const items = [
    { label: R.string("report"), run: () => stack.push("/report", { uid }) },
    { label: R.string(isFollowed ? "cancel_attention" : "attention"), run: follow.run },
    await blockItem(uid, profile.refresh),
    ...(hasManager("settings", "share") ? [{ label: R.string("share"), run: () => getManager("settings").share(uid) }] : []),
  ];
  const chosen = await RadioBottomSheet.show(items, { title: `${profile.value?.name ?? ""}(${uid})` });
  await chosen?.run();
}
