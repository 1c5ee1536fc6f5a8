import type { Grade } from "../../../wire/gifts";
import type { Serial } from "../../../wire/questions";
import { ask } from "../../base/requests/ask";
import { named } from "../../base/requests/named";
import { useUp } from "./useUp";

/** Begins the time of what can be worn, and uses up all else. */
export const useItem = (id: Serial, num: number) => useUp("account/use", { id: id || "0", num }, named`use ${id}`);

export const wearItem = (id: Serial, on: boolean) => ask("account/header", { form: { id: id || "0", op: on ? "on" : "off" } });

/** What they bring is pushed. `rid`: where everybody may see it, or 0. Missing outside of the gift sheet. */
export const openBoxes = (type: Grade, num: number, rid?: number) =>
  useUp("account/openbox", { type, num, ...(rid !== undefined && { rid, version: 1 }) }, named`open ${type}`);

export const presentItem = (id: Serial, num: number, targetId: number) =>
  useUp("account/present", { id: id || "0", num, targetId }, named`present ${id} ${targetId}`);
