import type { Serial } from "../../../wire/questions";
import { named } from "../../base/requests/named";
import { useUp } from "../bag/useUp";

/** `rid`: where everybody may see what luck brings. */
export const combinePieces = (id: Serial, num: number, rid: number | undefined) =>
  useUp("match/exchange", { id: id || "0", num, rid: rid ?? "null" }, named`combine ${id}`);
