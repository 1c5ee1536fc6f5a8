import { DataReporter } from "../../base/DataReporter";
import { toMap, toText } from "../../base/read";
import { System } from "../../base/System";
import { Xhr } from "../../base/Xhr";
import { ConfirmDialog } from "../../kit/ConfirmDialog";
import { Toast } from "../../kit/Toast";
import { R } from "./R";
import { xhrAutoError } from "./roomApi";

/** Calls players into a room. Where people queue for seats it first asks whether seats may become free for all. */
export async function startMatch(rid: number, type = "", mode: "" | "auto" = ""): Promise<boolean> {
  const { value, error } = await Xhr.postJson(`${System.domain}match/call?version=2`, { rid, mode });
  const reply = toMap(value);
  if (reply.success === true) {
    DataReporter.call(rid, type);
    return true;
  }
  if (reply.error !== "mode") {
    Toast.show(error?.message ?? toText(reply.msg));
    return false;
  }
  const agrees = await ConfirmDialog.show({ text: R.string("room_change_mic_mode_free") });
  return agrees === true && startMatch(rid, "", "auto");
}

export async function stopMatch(rid: number): Promise<boolean> {
  const reply = await xhrAutoError("match/stop", { rid }, { toastSuccess: false });
  return reply?.success === true;
}
