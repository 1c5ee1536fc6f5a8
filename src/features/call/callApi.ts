import { AgoraDestoryReason } from "../../../wire/voice";
import { toInt, toMap, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { askOnce } from "../../base/requests/askOnce";
import { Session } from "../../base/session/Session";
import type { Sure } from "../../toolkit/Sure";

export async function loadPeer(uid: number, signal: AbortSignal) {
  const { name, icon } = toMap(await ask("cloud/profile/", { query: { uid, type: "private" }, signal }));
  return { name: toText(name), icon: toText(icon) };
}

let reports: Promise<unknown> = Promise.resolve();

/**
 * One after another: the service goes by the first that it hears of a call. A call that ends with the login needs no word.
 * Gives for how many seconds both talked, if this ended it.
 */
export function leaveCall(channelName: string, reason: AgoraDestoryReason): Sure<number> {
  if (!Session.isLogined) return Promise.resolve(0); // a guest's question would bring the login sheet
  const report = () => askOnce("agora/leavel", { channelName, reason: AgoraDestoryReason[reason] });
  const told = reports.then(report).then(
    ({ data }) => toInt(toMap(data).duration),
    () => 0, // the other side hears by the voices that somebody went
  );
  reports = told;
  return told;
}
