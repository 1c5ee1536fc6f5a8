/*
 * Builds the list of extra actions for a conversation. Every tile is created with an `offered`
 * flag, and the last step keeps those that apply. The location is offered everywhere; calls and
 * the guard need a private chat, and the red envelope needs a private chat or a family group.
 */
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { Util } from "../../../base/phone/Util";
import { R } from "../R";
import type { ChatBarModel } from "./ChatBarModel";

/** The tiles of the "extend" panel, by the kind of conversation. */
export function tilesFor({ place: { type, targetId }, sendPlace }: ChatBarModel) {
  const isPrivate = type === "private";
  const tiles = [
    {
      offered: isPrivate,
      label: R.string("voice_calls"),
      icon: R.imagePath("extend_audio.svg"),
      // In a private chat `targetId` is the other person's id, so it can serve as a user id here
      // and in the guard tile.
      act: () => getManager("chat").openCall(targetId),
    },
    { offered: true, label: R.string("chat_location"), icon: R.imagePath("extend_location.svg"), act: sendPlace.run },
    {
      offered: isPrivate && !Util.isVerify,
      label: R.string("chat_guard"),
      icon: R.imagePath("extend_defend.svg"),
      act: () => getManager("main").openUserDefendBuyShowModalBottomSheet({ uid: targetId }),
    },
    {
      offered: !Util.isAndroidVerify && (isPrivate || System.isFamily(targetId)),
      label: R.string("red_envelope"),
      icon: R.imagePath("extend_package.svg"),
      act: () => getManager("chat").openPackageScreen({ type, targetId }),
    },
  ];
  // Keeps the order above, which is the order on the panel.
  return tiles.filter(({ offered }) => offered);
}
