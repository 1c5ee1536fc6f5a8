import type { Serial } from "../../../wire/requestSchema";
import { requestName } from "../../base/requests/requestName";
import { consumeFromBag } from "../bag/consumeFromBag";

/** `rid`: the room in which a prize is announced. */
export const combinePieces = (id: Serial, num: number, rid: number | undefined) =>
  consumeFromBag("match/exchange", { id: id || "0", num, rid: rid ?? "null" }, requestName`combine ${id}`);
