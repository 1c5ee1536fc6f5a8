import type { BoxGrade } from "../../../wire/gifts";
import type { Serial } from "../../../wire/requestSchema";
import { ask } from "../../base/requests/ask";
import { requestName } from "../../base/requests/requestName";
import { consumeFromBag } from "./consumeFromBag";

/** Uses an item of the bag. One that can be worn starts to expire, any other is used up. */
export const redeemItem = (id: Serial, num: number) =>
  consumeFromBag("account/use", { id: id || "0", num }, requestName`use ${id}`);

export const wearItem = (id: Serial, on: boolean) => ask("account/header", { form: { id: id || "0", op: on ? "on" : "off" } });

/** Opens boxes. The service pushes the prizes. `rid`: the room that sees them, or 0; only the gift sheet passes it. */
export const openBoxes = (type: BoxGrade, num: number, rid?: number) =>
  consumeFromBag("account/openbox", { type, num, ...(rid !== undefined && { rid, version: 1 }) }, requestName`open ${type}`);

export const giveBagItem = (id: Serial, num: number, targetId: number) =>
  consumeFromBag("account/present", { id: id || "0", num, targetId }, requestName`present ${id} ${targetId}`);
