import { imErrorCodes } from "../../wire/im";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { ConfirmDialog } from "../kit/dialogs/ConfirmDialog";
import { errorText } from "../link/im/errorText";
import { isKicked } from "../link/im/happenings";
import { kickedNotice } from "./boot/BootModel";
import { R } from "./R";

/** Somebody logged in on another phone, so this one's user is a guest all of a sudden, and may look only later. */
eventCenter.addPermanentListener("im.conn.changed", async (status) => {
  if (!isKicked(status)) return;
  await undefined; // the logout that follows closes whatever is open
  const [title = "", text = ""] = errorText(imErrorCodes.usedElsewhere).split("，");
  kickedNotice.isRead = true;
  const wantsBack = await ConfirmDialog.show({ title, text, positive: R.string("login_again") });
  kickedNotice.isRead = false;
  if (wantsBack) getManager("login").show();
});
