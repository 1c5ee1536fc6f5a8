import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";
import { askPassword } from "./askPassword";
import { JuvenilesMode } from "./JuvenilesMode";

/** Asks for the mode's password, which is needed for everything that leads out of the mode. */
export async function verifyYouthPassword(): Promise<boolean> {
  const code = await askPassword(R.string("juveniles_enter"));
  if (code && code !== JuvenilesMode.password) Toast.show(R.string("juveniles_wrong"));
  return code !== undefined && code === JuvenilesMode.password;
}
