/*
 * Registers two reactions for the whole app's life when imported: closing the room's live tool
 * once the session's `deleted` field becomes 2, and a toast for missing features.
 */
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { R } from "../R";

eventCenter.addPermanentListener("Session.Changed", (field) => {
  if (field === "deleted" && Session.getInt("deleted") === 2) getManager("room").topLiveToolDestroy();
});

eventCenter.addPermanentListener("feature.missing", () => Toast.show(R.string("feature_missing")));
