import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { showError } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { Permission, Permissions } from "../../../link/Permissions";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { R } from "../R";

let question: Promise<boolean> | undefined;

/** Whether the user allows the microphone. Callers at the same time share one request. */
export function requestMicPermission(): SafePromise<boolean> {
  question ??= ask().finally(() => (question = undefined));
  return question;
}

async function ask() {
  const status = await Agora.getPermissionStatus(Permission.RecordAudio).catch(() => "authorized");
  if (status === "authorized" || (await Agora.requestPermission(Permission.RecordAudio).catch(() => false))) return true;
  // after a refusal, the permission can only be granted in the phone's settings
  const text = R.string("room_up_mic_need_per");
  const wants = await ConfirmDialog.show({ title: R.string("room_notice"), text, positive: R.string("room_open_mic_per") });
  if (wants) Permissions.openSettings().catch(showError);
  return false;
}
