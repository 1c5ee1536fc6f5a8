import { appStoreCoins } from "../../../../wire/pay";

/** An amount of coins and its price in yuan, both in hundredths. */
export interface CoinPack {
  money: number;
  real: number;
  /** The number of the product in the phone's store. */
  id?: number;
}

export const webCoinPacks: CoinPack[] = [3000, 5000, 10000, 20000, 50000, 100000, 200000, 500000, 1000000].map((money) => ({
  money,
  real: money,
}));

export const appStoreCoinPacks: CoinPack[] = appStoreCoins.map(({ id, price, rest }) => ({ id, money: rest, real: price }));

/** Whole coins, with a decimal only below one. */
export const coinsOf = ({ money }: CoinPack) => (money < 100 ? (money / 100).toFixed(1) : `${Math.floor(money / 100)}`);
