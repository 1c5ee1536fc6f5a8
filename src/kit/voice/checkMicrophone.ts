import { R } from "../../base/R";
import { Agora } from "../../link/Agora";
import { Permission, Permissions } from "../../link/Permissions";
import type { SafePromise } from "../../toolkit/SafePromise";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { showError } from "../dialogs/Toast";

let askedAt = Number.NEGATIVE_INFINITY;

/** The voice engine complains often: every ten seconds one look whether the user lets it hear him is enough. */
export function checkMicrophone(question: { text: string; positive: string }): SafePromise;
export async function checkMicrophone(question: { text: string; positive: string }) {
  if (performance.now() - askedAt < 10_000) return;
  askedAt = performance.now();
  const status = await Agora.getPermissionStatus(Permission.RecordAudio).catch(() => "authorized");
  if (status === "authorized") return;
  if (await ConfirmDialog.show({ title: R.string("tips"), ...question })) await Permissions.openSettings().catch(showError);
}
