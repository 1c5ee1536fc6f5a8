import { toBool, toInt, toList, toObject } from "../../../../base/read";
import { readWolfPlayer } from "./records";
import { type PlayerRole, toRole } from "./roles";
import type { WolfGame } from "./WolfGame";

/** A player as a dialog shows him. */
export interface PlayerSnapshot {
  position: number;
  uid: number;
  name: string;
  icon: string;
  role: PlayerRole;
  isDead: boolean;
}

/** Copies a player when a dialog opens, because his seat goes on changing. */
export function toPlayerSnapshot({ room }: Pick<WolfGame, "room">, item: unknown): PlayerSnapshot {
  const { position, origin, uid, role, isDead } = toObject(item);
  const own = toInt(origin) || toInt(uid);
  const seat = room.positions.find((seat) => readWolfPlayer(seat).origin === own);
  const { name = "", icon = "" } = seat ?? {};
  return { position: toInt(position), uid: own, name, icon, role: toRole(role), isDead: toBool(isDead) };
}

export const toPlayerSnapshots = (model: Pick<WolfGame, "room">, items: unknown) =>
  toList(items).map((item) => toPlayerSnapshot(model, item));

/** Seat numbers as players see them: from 1, separated by commas. */
export const formatSeatNumbers = (people: readonly Pick<PlayerSnapshot, "position">[]) =>
  people.map(({ position }) => position + 1).join(",");
