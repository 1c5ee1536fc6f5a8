import { getManager, type Purchase } from "../../base/managers";

/** From the balance where that should do. What it refuses can be paid in another way, once, for the same purchase. */
export const payWithFallback = (purchase: Purchase, fromBalance: boolean, life: AbortSignal) =>
  getManager("pay").pay(fromBalance ? { ...purchase, way: "available", orChoose: true } : purchase, life);
