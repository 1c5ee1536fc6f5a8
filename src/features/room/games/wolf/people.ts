import { toBool, toInt, toList, toMap } from "../../../../base/read";
import { readWolfPlayer } from "./records";
import { type Role, toRole } from "./roles";
import type { WolfGame } from "./WolfGame";

/** A player as a dialog shows him. */
export interface Person {
  position: number;
  uid: number;
  name: string;
  icon: string;
  role: Role;
  isDead: boolean;
}

/** As he was when the dialog opened: the seats go on changing behind it. */
export function toPerson({ room }: Pick<WolfGame, "room">, item: unknown): Person {
  const { position, origin, uid, role, isDead } = toMap(item);
  const own = toInt(origin) || toInt(uid);
  const seat = room.positions.find((seat) => readWolfPlayer(seat).origin === own);
  const { name = "", icon = "" } = seat ?? {};
  return { position: toInt(position), uid: own, name, icon, role: toRole(role), isDead: toBool(isDead) };
}

export const toPeople = (model: Pick<WolfGame, "room">, items: unknown) => toList(items).map((item) => toPerson(model, item));

/** Their numbers, as the others speak of them. */
export const numbersOf = (people: readonly Pick<Person, "position">[]) => people.map(({ position }) => position + 1).join(",");
