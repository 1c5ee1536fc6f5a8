import { ask } from "../../base/ask";

/** `rid`: where everybody may see what luck brings. */
export const combine = (id: string, num: number, rid: number | undefined) =>
  ask("match/exchange", { form: { id, num, rid: rid ?? "null" } });
