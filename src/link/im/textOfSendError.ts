import { imErrorCodes } from "../../../wire/im";
import { R } from "./R";

/** Error codes in the order of their texts. */
const codes = [405, 20604, 21406, 22406, 22408, 24012, 30001, 30002, 30003, 30016, 30017, 31004, 31009, 31010];

/** The text for why a message was not sent; empty for codes that need none. */
export function textOfSendError(code: number): string {
  if (code === imErrorCodes.damaged) return R.string("file_damaged");
  const listed = code === imErrorCodes.tooLarge ? imErrorCodes.unfit : code;
  return R.array("msg_send_failed_type")[codes.indexOf(listed)] ?? "";
}
