import type { Room } from "./Room";
import { giversOf, giversOfMonth, weekOf } from "./tips";
import { hidesIn } from "./unranked";

/** Where somebody stands among those who gave most here, 0 for nowhere. Some hide it, and some rooms show no rankings. */
export function placesIn({ config }: Room, uid: number) {
  const { rid, display_rank } = config;
  if (!display_rank || hidesIn(rid, uid)) return undefined;
  const placeOf = (givers: { uid: number }[]) =>
    givers.filter((giver) => !hidesIn(rid, giver.uid)).findIndex((giver) => giver.uid === uid) + 1;
  return {
    top_week: placeOf(weekOf(rid, "from")),
    top_month: placeOf(giversOfMonth(rid)),
    top: placeOf(giversOf(rid)),
  };
}
