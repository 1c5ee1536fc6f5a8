import { Util } from "../../../base/phone/Util";
import { R } from "../R";

/** "15元": prices per unit are shown in whole coins. */
export const formatCoins = (cents: number) => Math.trunc(cents / 100) + Util.coin;

/** "西湖音乐喷泉(湖滨路)". Parks and the like have no address. */
export const placeName = ({ name, address }: { name: string; address: string }) => (address ? `${name}(${address})` : name);

/** "2单 (单位:局)" */
export const formatOrderCount = (num: number, unit = "") =>
  num + R.string("order_orders") + (unit && `${R.string("order_unit")}${unit})`);
