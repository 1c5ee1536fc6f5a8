import { Util } from "../../../base/phone/Util";
import { R } from "../R";

/** "15元": what is paid by the unit is shown in whole coins. */
export const inCoins = (cents: number) => Math.trunc(cents / 100) + Util.coin;

/** "2单 (单位:局)" */
export const inUnits = (num: number, unit = "") => num + R.string("order_orders") + (unit && `${R.string("order_unit")}${unit})`);
