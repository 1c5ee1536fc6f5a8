import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";
import { askPassword } from "./askPassword";
import { JuvenilesMode } from "./JuvenilesMode";
import { verifyYouthPassword } from "./verifyYouthPassword";

/** Turns the mode on or off. The first time the user sets a password, which is needed to turn it off. */
export async function toggleYouthMode() {
  const on = !JuvenilesMode.isActive();
  const may = on ? JuvenilesMode.password || (await setUp()) : await verifyYouthPassword();
  if (may) await JuvenilesMode.turn(on);
}

/** Lets the user set a password. Returns whether he did. */
async function setUp(): Promise<boolean> {
  const code = await askPassword(R.string("juveniles_set"));
  if (!code) return false;
  const again = await askPassword(R.string("juveniles_again"), false);
  if (again === code) await JuvenilesMode.setPassword(code);
  Toast.show(R.string(!again ? "juveniles_cancelled" : again === code ? "juveniles_ready" : "juveniles_differ"));
  return again === code;
}
