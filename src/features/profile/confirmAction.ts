import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { R } from "./R";

/** Offers the one thing that can be done with a picture or a video, and tells whether the user wants it. */
export const confirmAction = async (label: string): Promise<boolean> =>
  (await RadioBottomSheet.show([{ label }], { title: R.string("operate_options") })) !== undefined;
