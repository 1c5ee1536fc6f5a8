import { storeCoins } from "../../../../wire/pay";

/** What can be bought, in hundredths: coins, and their price in yuan. */
export interface CoinPack {
  money: number;
  real: number;
  /** Of the phone's store. */
  id?: number;
}

export const webAmounts: CoinPack[] = [3000, 5000, 10000, 20000, 50000, 100000, 200000, 500000, 1000000].map((money) => ({
  money,
  real: money,
}));

export const storeAmounts: CoinPack[] = storeCoins.map(({ id, price, rest }) => ({ id, money: rest, real: price }));

/** Whole coins, and a part only below one. */
export const coinsOf = ({ money }: CoinPack) => (money < 100 ? (money / 100).toFixed(1) : `${Math.floor(money / 100)}`);
