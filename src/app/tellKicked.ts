import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { ConfirmDialog } from "../kit/dialogs/ConfirmDialog";
import { errorText, isKicked } from "../link/im/happenings";
import { R } from "./R";

const usedElsewhere = 31010;

/** Somebody logged in on another phone, so this one's user is a guest all of a sudden, and may look only later. */
eventCenter.addListener("im.conn.changed", async (status) => {
  if (!isKicked(status)) return;
  await undefined; // the logout that follows closes whatever is open
  const [title = "", text = ""] = errorText(usedElsewhere).split("，");
  if (await ConfirmDialog.show({ title, text, positive: R.string("login_again") })) getManager("login").show();
});
