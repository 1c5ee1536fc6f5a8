import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";
import { askPassword } from "./askPassword";
import { JuvenilesMode } from "./JuvenilesMode";

/** Whatever leads out of the mode wants its password. */
export async function verifyYouthPassword(): Promise<boolean> {
  const code = await askPassword(R.string("juveniles_enter"));
  if (code && code !== JuvenilesMode.password) Toast.show(R.string("juveniles_wrong"));
  return code !== undefined && code === JuvenilesMode.password;
}
