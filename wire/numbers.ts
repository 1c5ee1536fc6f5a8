/** The house's own accounts: they bring notices and answer questions. */
export const isSystemUser = (uid: number) => uid < 100009998;

/** Those that both sides know by what they do. */
export const houseAccounts = {
  /** Tells how one's orders go. */
  orderNotices: 100000014,
  /** Offers orders to whoever is first. */
  dispatcher: 100000021,
  adviser: 100000016,
  suggestions: 100000018,
  vipService: 100000022,
};

/** Whose messages are all cards of orders: some houses write them from a second number, which nobody else may have. */
export const orderWriters = {
  notices: [houseAccounts.orderNotices, 200000028],
  offers: [houseAccounts.dispatcher, 200000042],
};

/** Texts of these alone may lead to a page. */
export const speaksForHouse = (uid: number) =>
  uid > 0 && (isSystemUser(uid) || Object.values(orderWriters).some((writers) => writers.includes(uid)));

/** They answer by themselves. */
export const helpDesks: readonly number[] = [100000016, 100000017, 100000018, 100000019, 100000020, 100000022];

/** Groups and families share one row of numbers, in which families come last. */
export const firstFamily = 900_000;
export const isFamily = (group: number) => group >= firstFamily;
