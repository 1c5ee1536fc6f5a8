/** What can be bought, in hundredths: coins, and their price in yuan. */
export interface Amount {
  money: number;
  real: number;
  /** Of the phone's store. */
  id?: number;
}

export const webAmounts: Amount[] = [3000, 5000, 10000, 20000, 50000, 100000, 200000, 500000, 1000000].map((money) => ({
  money,
  real: money,
}));

export const storeAmounts: Amount[] = [
  { id: 1, money: 70, real: 100 },
  { id: 2, money: 200, real: 300 },
  { id: 8, money: 800, real: 1200 },
  { id: 12, money: 1200, real: 1800 },
  { id: 30, money: 3000, real: 4500 },
  { id: 50, money: 5000, real: 7300 },
  { id: 100, money: 10000, real: 14800 },
];

/** Whole coins, and a part only below one. */
export const coinsOf = ({ money }: Amount) => (money < 100 ? (money / 100).toFixed(1) : `${Math.floor(money / 100)}`);
