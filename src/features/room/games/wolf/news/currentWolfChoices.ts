import type { WolfPhase } from "../../../../../../wire/wolf";
import { Session } from "../../../../../base/session/Session";
import { readWolfPlayer } from "../records";
import type { WolfGame } from "../WolfGame";

/**
 * The choices of players in the running phase, in the form of the service's event, but read from the seats. The seats do not
 * tell what roles cost, who dies tonight, and whether the witch still has her poison.
 */
export function currentWolfChoices({ room, game }: Pick<WolfGame, "room" | "game">): Record<string, unknown> | undefined {
  const players = room.positions.map((seat) => ({ position: seat.position, ...readWolfPlayer(seat) }));
  const living = players.filter(({ origin, isDead }) => origin > 0 && !isDead);
  const others = living.filter(({ origin }) => origin !== Session.uid);
  const pack = living.filter(({ role }) => role === "wolf");
  const wolf = { targetList: living.filter((player) => !pack.includes(player)), selfList: pack };
  const choices: Partial<Record<WolfPhase, object>> = {
    nightAction: { data: { guard: living, seer: others, wolf } },
    daytimeGun: { gunList: others },
    daytimeVote: { voteList: others },
  };
  const data = choices[game.phase];
  return data && { data };
}
