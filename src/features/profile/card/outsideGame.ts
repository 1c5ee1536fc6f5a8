import { gameZoneOptions } from "../../../kit/people/gameZoneOptions";
import { outsideGames } from "../../../kit/people/outsideGames";

/** "王者荣耀 QQ区": where somebody plays the game that the room is about. Undefined while anything of it is missing. */
export function outsideGame(type: string | undefined, { zone, id }: { zone: string; id: string }): string | undefined {
  const name = outsideGames.get(type)?.name();
  const place = gameZoneOptions().find(({ key }) => key === zone)?.label ?? zone;
  return name && place && id ? `${name} ${place}` : undefined;
}
