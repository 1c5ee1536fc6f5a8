import type { StorageLoss } from "../../device/database/trouble";
import { Toast } from "../../kit/dialogs/Toast";
import { R } from "./R";

/** Something could not be kept on the phone. */
export const warnOfLoss = (loss: StorageLoss) => Toast.show(R.string(`storage_${loss}`));
