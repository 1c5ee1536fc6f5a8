import type { ListedCompanion } from "../../../../wire/companions";
import type { Questions, Serial } from "../../../../wire/questions";
import type { Fields } from "../../../../wire/replies";
import { readClip } from "../../../base/media/readClip";
import { System } from "../../../base/phone/System";
import { toBool, toInt, toItems, toSerial, toText } from "../../../base/read";
import { addressOf, ask, askWhole } from "../../../base/requests/ask";
import { Xhr } from "../../../base/requests/Xhr";
import { Session } from "../../../base/session/Session";
import type { PageOf } from "../../../kit/lists/PagedList";
import type { Sure } from "../../../toolkit/Sure";
import { readGroups } from "../filter/readGroups";

export interface Companion {
  uid: number;
  icon: string;
  name: string;
  sign: string;
  isOnline: boolean;
  lastSeen: string;
  city: string;
  inRoom: number;
  /** What he offers, its name, and his own record of it. */
  cid: number;
  skill: string;
  id: Serial;
  /** In cents. */
  price: number;
  unit: string;
  level: string;
  audioUrl: string;
  duration: number;
}

const readCompanion = (who: Fields<ListedCompanion>): Companion | undefined =>
  toInt(who.uid) > 0
    ? {
        uid: toInt(who.uid),
        icon: toText(who.icon),
        name: toText(who._nick) || toText(who.name),
        sign: toText(who.sign),
        isOnline: toInt(who.online) > 0,
        lastSeen: toText(who.online_diff),
        city: toText(who.city),
        inRoom: toInt(who.in_room),
        cid: toInt(who._cid),
        skill: toText(who._name),
        id: toSerial(who._id),
        price: toInt(who._price),
        unit: toText(who.price_unit),
        level: toText(who.level),
        ...readClip(who._audio),
      }
    : undefined;

export async function loadCompanions(question: Questions["home/list"], signal: AbortSignal): Promise<PageOf<Companion>> {
  const { data, more } = await askWhole("home/list", { query: { ...question, version: 0 }, signal, optimize: true });
  return { rows: toItems(data, readCompanion), more: toBool(more) };
}

/** The service that companions of a category are usually ordered for. */
export async function loadService(pid: number, signal: AbortSignal) {
  return toInt((await askWhole("home/listConfig", { query: { pid }, signal })).cid);
}

export const loadFilter = async (cid: number, signal: AbortSignal) =>
  readGroups(await ask("home/switch/", { query: { cid, version: 2 }, signal }));

/** A room where somebody waits for a boss, or 0. */
export const findOrderRoom = async (pid: number) => toInt(await ask("room/idleorderroom", { form: { pid, type: "game" } }));

/** Somebody came into a room by this list. */
export const tellEntered = (rid: number): Sure<unknown> =>
  Xhr.postJsonWithoutParse(addressOf("room/enterrecommond"), { rid, uid: Session.uid }); // a guest's refusal would ask him to log in

export function tellExposed(uids: number[], name: string): Sure<unknown> {
  const user = uids.map((uid) => ({ name: "", type: name, uid }));
  return Xhr.postJsonWithoutParse(System.exposureDomain, { data: JSON.stringify({ action: "report", user }) });
}
