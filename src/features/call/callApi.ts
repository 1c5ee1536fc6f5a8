import { AgoraDestoryReason } from "../../../wire/voice";
import { toMap, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";

export async function loadPeer(uid: number, signal: AbortSignal) {
  const { name, icon } = toMap(await ask("cloud/profile/", { query: { uid, type: "private" }, signal }));
  return { name: toText(name), icon: toText(icon) };
}

let reports = Promise.resolve();

/** One after another: the service goes by the first that it hears of a call. A call that ends with the login needs no word. */
export function leaveCall(channelName: string, reason: AgoraDestoryReason) {
  if (!Session.isLogined) return; // a guest's question would bring the login sheet
  const report = () => ask("agora/leavel", { form: { channelName, reason: AgoraDestoryReason[reason] } });
  reports = reports.then(report).then(
    () => {},
    () => {}, // the other side hears by the voices that somebody went
  );
}
