import { R } from "../../base/R";

/** Throws if the phone is offline, as an iframe would then stay white without an error. */
export function assertOnline() {
  if (!navigator.onLine) throw new Error(R.string("network_unavailable"));
}
