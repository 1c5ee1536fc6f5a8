import { getManager, type Purchase } from "../../base/managers";

/** Pays from the balance if that should be enough. After a refusal the user can choose another way, once. */
export const payWithFallback = (purchase: Purchase, fromBalance: boolean, life: AbortSignal) =>
  getManager("pay").pay(fromBalance ? { ...purchase, way: "available", orChoose: true } : purchase, life);
