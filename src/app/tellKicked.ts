import { imErrorCodes } from "../../wire/im";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { ConfirmDialog } from "../kit/dialogs/ConfirmDialog";
import { isKicked } from "../link/im/messageEvents";
import { textOfSendError } from "../link/im/textOfSendError";
import { otherLoginNotice } from "./boot/BootModel";
import { R } from "./R";

/** Tells a user who was logged out by a login on another phone. The notice stays until he looks. */
eventCenter.addPermanentListener("im.conn.changed", async (status) => {
  if (!isKicked(status)) return;
  await undefined; // waits for the logout, which closes all open pages
  const [title = "", text = ""] = textOfSendError(imErrorCodes.usedElsewhere).split("，");
  otherLoginNotice.isOpen = true;
  const wantsBack = await ConfirmDialog.show({ title, text, positive: R.string("login_again") });
  otherLoginNotice.isOpen = false;
  if (wantsBack) getManager("login").show();
});
