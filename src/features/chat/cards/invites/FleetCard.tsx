/*
 * Shows an invitation to a fleet, built from the message's extra, and opens that fleet's screen in
 * "browse" display on a tap.
 */
import type { FleetExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { getManager } from "../../../../base/managers";
import { toInt, toText } from "../../../../base/read";
import { CardHeader } from "../parts/CardHeader";
import { TappableBox } from "../parts/TappableBox";
import { R } from "../R";

export function read({ icon, name, groupId }: UnknownFields<FleetExtra>) {
  const fleet = { icon: toText(icon), name: toText(name), groupId: toInt(groupId) };
  // The groupId is what the tap opens, so a card without a positive one is useless. A missing icon
  // or name does not reject the invitation.
  return fleet.groupId > 0 ? fleet : undefined;
}

export const View = ({ data: { icon, name, groupId } }: { data: NonNullable<ReturnType<typeof read>> }) => (
  <TappableBox onTap={() => getManager("fleet").openFleetSettingScreen({ groupId, display: "browse" })}>
    <CardHeader round icon={icon} title={name} line={R.string("invite_to_join")} />
  </TappableBox>
);
