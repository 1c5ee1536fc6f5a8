/*
 * Decides what a tap on the mode's button does: set a password, turn the mode on, or ask for the
 * password and turn it off.
 */
import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";
import { askPassword } from "./askPassword";
import { JuvenilesMode } from "./JuvenilesMode";

/** The first tap sets the password, and the mode ends only with it. */
export async function toggle() {
  const { password } = JuvenilesMode;
  if (!password) return setUp();
  if (!JuvenilesMode.isActive()) return JuvenilesMode.turn(true);
  const code = await askPassword(R.string("juveniles_enter"));
  // A closed dialog gives undefined, which matches neither branch, so it ends silently.
  if (code === password) await JuvenilesMode.turn(false);
  else if (code) Toast.show(R.string("juveniles_wrong"));
}

async function setUp() {
  const code = await askPassword(R.string("juveniles_set"));
  if (!code) return;
  const again = await askPassword(R.string("juveniles_again"), false);
  if (!again) return Toast.show(R.string("juveniles_cancelled"));
  // Nothing has been stored yet, so a mismatch leaves the mode without a password.
  if (again !== code) return Toast.show(R.string("juveniles_differ"));
  await JuvenilesMode.setPassword(code);
  Toast.show(R.string("juveniles_ready"));
}
