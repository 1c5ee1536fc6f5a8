/*
 * Starts and stops the search for players and turns the outcome into a boolean. `startMatch` shows
 * failures itself. Where the queue for seats stands in the way, it calls itself twice: to change
 * the mode, then to repeat the request.
 */
import type { RecruitRequest } from "../../../wire/premade";
import { DataReporter } from "../../base/reports/DataReporter";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../kit/dialogs/Toast";
import { noteIgnoredTap } from "../../toolkit/noteIgnoredTap";
import { watchIfUserStays } from "../../toolkit/watchIfUserStays";
import { R } from "./R";
import { recruitPlayers, roomApi } from "./roomApi";

/** Calls players into a room. If people queue for seats, first asks whether to make the seats free for all. */
export async function startMatch(rid: number, whom: RecruitRequest | "everybody"): Promise<boolean> {
  // Set up before the request, so that it covers the wait for the reply.
  const isThere = watchIfUserStays();
  const { failed, needs } = await recruitPlayers(rid, whom);
  if (failed !== undefined) {
    Toast.show(failed);
    return false;
  }
  if (needs) {
    if (!isThere()) {
      noteIgnoredTap("the user has gone on before the room could ask him");
      return false;
    }
    const agrees = await ConfirmDialog.show({ text: R.string("room_change_mic_mode_free") });
    // Anything but a clear yes ends with false. The request for "everybody" must succeed first,
    // because it turns the queue off; `whom` is then tried again.
    return agrees === true && (await startMatch(rid, "everybody")) && startMatch(rid, whom);
  }
  if (whom === "everybody") DataReporter.call(rid, "");
  return true;
}

export async function stopRecruiting(rid: number): Promise<boolean> {
  const reply = await roomApi.stopMatch(rid);
  return reply?.success === true;
}
