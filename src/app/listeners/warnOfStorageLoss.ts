import type { StorageLoss } from "../../device/database/trouble";
import { Toast } from "../../kit/dialogs/Toast";
import { R } from "./R";

/** Tells the user that something could not be stored on the phone. */
export const warnOfStorageLoss = (loss: StorageLoss) => Toast.show(R.string(`storage_${loss}`));
