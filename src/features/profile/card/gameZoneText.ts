import { gameZoneOptions } from "../../../kit/people/gameZoneOptions";
import { outsideGames } from "../../../kit/people/outsideGames";

/** "王者荣耀 QQ区": the room's game, and the person's zone there. Undefined if anything is missing. */
export function gameZoneText(type: string | undefined, { zone, id }: { zone: string; id: string }): string | undefined {
  const name = outsideGames.get(type)?.name();
  const place = gameZoneOptions().find(({ key }) => key === zone)?.label ?? zone;
  return name && place && id ? `${name} ${place}` : undefined;
}
