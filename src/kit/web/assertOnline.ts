import { R } from "../../base/R";

/** Without a line a frame stays white, and tells nobody. */
export function assertOnline() {
  if (!navigator.onLine) throw new Error(R.string("network_unavailable"));
}
