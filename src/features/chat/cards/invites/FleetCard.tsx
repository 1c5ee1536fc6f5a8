import type { FleetExtra } from "../../../../../wire/cards";
import type { Words } from "../../../../../wire/replies";
import { getManager, hasManager } from "../../../../base/managers";
import { toInt, toText } from "../../../../base/read";
import { Head } from "../parts/Head";
import { Tap } from "../parts/Tap";
import { R } from "../R";

export function read({ icon, name, groupId }: Words<FleetExtra>) {
  const fleet = { icon: toText(icon), name: toText(name), groupId: toInt(groupId) };
  return fleet.groupId > 0 ? fleet : undefined;
}

export const View = ({ data: { icon, name, groupId } }: { data: NonNullable<ReturnType<typeof read>> }) => (
  <Tap
    onTap={
      hasManager("fleet", "openFleetSettingScreen") &&
      (() => getManager("fleet").openFleetSettingScreen({ groupId, display: "browse" }))
    }
  >
    <Head round icon={icon} title={name} line={R.string("invite_to_join")} />
  </Tap>
);
