import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { R } from "./R";

/** Offers a single action on a picture or a video, and returns whether the user chose it. */
export const confirmAction = async (label: string): Promise<boolean> =>
  (await RadioBottomSheet.show([{ label }], { title: R.string("operate_options") })) !== undefined;
