import { askOnce } from "../../base/requests/askOnce";

/** `rid`: where everybody may see what luck brings. */
export const combine = (id: string, num: number, rid: number | undefined) =>
  askOnce("match/exchange", { id, num, rid: rid ?? "null" });
