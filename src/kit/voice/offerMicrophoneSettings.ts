import { R } from "../../base/R";
import { Agora } from "../../link/Agora";
import { Permission, Permissions } from "../../link/Permissions";
import type { SafePromise } from "../../toolkit/SafePromise";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { showError } from "../dialogs/Toast";

let askedAt = Number.NEGATIVE_INFINITY;

/**
 * Offers the settings if the app may not use the microphone. At
 * most every ten seconds, as the voice engine reports errors often.
 */
export function offerMicrophoneSettings(question: { text: string; positive: string }): SafePromise;
export async function offerMicrophoneSettings(question: { text: string; positive: string }) {
  if (performance.now() - askedAt < 10_000) return;
  askedAt = performance.now();
  const status = await Agora.getPermissionStatus(Permission.RecordAudio).catch(() => "authorized");
  if (status === "authorized") return;
  if (await ConfirmDialog.show({ title: R.string("tips"), ...question })) await Permissions.openSettings().catch(showError);
}
