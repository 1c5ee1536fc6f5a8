import { R as base } from "../../base/R";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Agora } from "../../link/Agora";
import { Permission, Permissions } from "../../link/Permissions";
import { R } from "./R";

let askedAt = Number.NEGATIVE_INFINITY;

/** The engine complains often: every ten seconds one look whether the user lets it hear him is enough. */
export async function checkAudioAuthorization() {
  if (performance.now() - askedAt < 10_000) return;
  askedAt = performance.now();
  const status = await Agora.getPermissionStatus(Permission.RecordAudio).catch(() => "authorized");
  if (status === "authorized") return;
  const question = {
    title: base.string("tips"),
    text: R.string("call_need_microphone"),
    positive: R.string("call_open_settings"),
  };
  if (await ConfirmDialog.show(question)) await Permissions.openSettings();
}
