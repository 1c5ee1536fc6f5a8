import type { ListedCompanion } from "../../../../wire/companions";
import type { UntrustedFields } from "../../../../wire/replies";
import type { RequestFields, Serial } from "../../../../wire/requestSchema";
import { readVoiceIntro } from "../../../base/media/readVoiceIntro";
import { System } from "../../../base/phone/System";
import { toBool, toInt, toItems, toSerial, toText } from "../../../base/read";
import { ask, askReply, requestUrl } from "../../../base/requests/ask";
import { Xhr } from "../../../base/requests/Xhr";
import { Session } from "../../../base/session/Session";
import type { PageOf } from "../../../kit/lists/PagedList";
import type { SafePromise } from "../../../toolkit/SafePromise";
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
  /** The kind and the name of the offered service, and the id of the companion's own record of it. */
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

const readCompanion = (who: UntrustedFields<ListedCompanion>): Companion | undefined =>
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
        ...readVoiceIntro(who._audio),
      }
    : undefined;

export async function loadCompanions(question: RequestFields["home/list"], signal: AbortSignal): Promise<PageOf<Companion>> {
  const { data, more } = await askReply("home/list", { query: { ...question, version: 0 }, signal, optimize: true });
  return { rows: toItems(data, readCompanion), more: toBool(more) };
}

/** The service that companions of a category are usually ordered for. */
export async function loadDefaultSkillCid(pid: number, signal: AbortSignal) {
  return toInt((await askReply("home/listConfig", { query: { pid }, signal })).cid);
}

export const loadFilterGroups = async (cid: number, signal: AbortSignal) =>
  readGroups(await ask("home/switch/", { query: { cid, version: 2 }, signal }));

/** Returns a room in which a companion waits for a customer, or 0. */
export const findOrderRoom = async (pid: number) => toInt(await ask("room/idleorderroom", { form: { pid, type: "game" } }));

/** Reports that the user entered a room from this list. */
export const reportRoomEntry = (rid: number): SafePromise<unknown> =>
  Xhr.postJsonWithoutParse(requestUrl("room/enterrecommond"), { rid, uid: Session.uid }); // `ask` would lead a guest to the login

export function reportExposure(uids: number[], name: string): SafePromise<unknown> {
  const user = uids.map((uid) => ({ name: "", type: name, uid }));
  return Xhr.postJsonWithoutParse(System.exposureDomain, { data: JSON.stringify({ action: "report", user }) });
}
