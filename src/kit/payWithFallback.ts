import { getManager, type Purchase } from "../base/managers";

/** From the balance where that should do. What it refuses can be paid in another way, once, for the same purchase. */
export async function payWithFallback(purchase: Purchase, fromBalance: boolean, life: AbortSignal): Promise<boolean> {
  const { pay } = getManager("pay");
  if (fromBalance && (await pay({ ...purchase, way: "available" }, life))) return true;
  return !life.aborted && pay(purchase, life);
}
