import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toInt, toMap, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";

const key = () => setting(`order.unpaid:${Session.uid}`, { of: "phone", secret: false });
/** Later whoever orders again has seen what became of it. */
const patience = 600_000;

/**
 * The newest order that was sent, until its form has seen it paid. It outlives our page: who reads that the line failed opens
 * the app anew, and would order and pay twice. `to`: whom it is for, and how.
 */
export const lastOrder = {
  find(to: string): number {
    const last = toMap(fromJson(Config.get(key())));
    return toText(last.to) === to && Math.abs(Date.now() - toInt(last.at)) < patience ? toInt(last.id) : 0;
  },
  keep: (to: string, id: number) => Config.set(key(), JSON.stringify({ to, id, at: Date.now() })),
  forget: () => Config.delete(key()),
};
