import { AgoraDestoryReason } from "../../../wire/voice";
import { toInt, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { isOutcomeUnknown } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import type { SafePromise } from "../../toolkit/SafePromise";
import { sleep } from "../../toolkit/timers";

export async function loadCallPeer(uid: number, signal: AbortSignal) {
  const { name, icon } = toObject(await ask("cloud/profile/", { query: { uid, type: "private" }, signal }));
  return { name: toText(name), icon: toText(icon) };
}

let reports: Promise<unknown> = Promise.resolve();

/**
 * Reports that the user leaves a call. One report after another, because the service goes by the first one about a call.
 * Returns for how many seconds both have talked, or 0 if that is unknown. After a lost connection this takes longer.
 */
export function leaveCall(channelName: string, reason: AgoraDestoryReason): SafePromise<number> {
  if (!Session.isLogined) return Promise.resolve(0); // a guest's request would open the login sheet
  const { uid } = Session;
  const form = { channelName, reason: AgoraDestoryReason[reason] };
  const report = () => ask("agora/leavel", { form, tries: 2 });
  const told = reports.then(report);
  reports = told.catch(() => {}); // after a failure the other side notices only that the voice is gone
  const again = async (error: unknown) => {
    for (let tries = 0, last = error; tries < 60 && isOutcomeUnknown(last) && Session.uid === uid; tries++) {
      await sleep(10_000);
      try {
        return await report();
      } catch (next) {
        last = next;
      }
    }
    return undefined;
  };
  return told.catch(again).then(
    (length) => toInt(toObject(length).duration),
    () => 0,
  );
}
