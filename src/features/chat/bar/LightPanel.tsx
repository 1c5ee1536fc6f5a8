import { getManager } from "../../../base/managers";
import { imageUrl } from "../../../base/media/imageUrl";
import { Loaded } from "../../../kit/loading/Loaded";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { R } from "../R";
import type { ChatBarModel } from "./ChatBarModel";
import { loadSkills } from "./gamesApi";
import { TileRow } from "./TileRow";

export function open(life: AbortSignal, { place: { targetId: uid } }: ChatBarModel) {
  return { uid, skills: new Loaded(life, (signal) => loadSkills(uid, signal)) };
}

/** What the other side offers. A tap leads to an order. */
export const View = ({ model: { uid, skills } }: { model: ReturnType<typeof open> }) => (
  <LoadedView of={skills} empty={R.string("opponent_no_available")}>
    {(skills) => (
      <TileRow
        tiles={skills.map(({ cid, name, icon }) => ({
          label: name,
          picture: <CachedNetworkImage imageUrl={imageUrl(icon, "!head150")} width={56} />,
          act: () => getManager("order").openOrderScreen({ uid, pid: cid }),
        }))}
      />
    )}
  </LoadedView>
);
