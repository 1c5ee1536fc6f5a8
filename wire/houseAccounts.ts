/** Whether an account belongs to the service itself. These send notices and answer questions. */
export const isSystemUser = (uid: number) => uid < 100009998;

/** The service's own accounts that client and service know by their purpose. */
export const houseAccounts = {
  /** Sends notices about the user's orders. */
  orderNotices: 100000014,
  /** Offers orders to companions; the first to accept gets the order. */
  dispatcher: 100000021,
  adviser: 100000016,
  suggestions: 100000018,
  vipService: 100000022,
};

/** Accounts whose messages about orders are shown as order cards. Some services use the second id, which no user may get. */
export const orderCardSenders = {
  notices: [houseAccounts.orderNotices, 200000028],
  offers: [houseAccounts.dispatcher, 200000042],
};

/** Whether the links in an account's messages can be opened. Only the service's own accounts may send them. */
export const isTrustedSender = (uid: number) =>
  uid > 0 && (isSystemUser(uid) || Object.values(orderCardSenders).some((writers) => writers.includes(uid)));

/** Automatic help desks. */
export const helpDesks: readonly number[] = [100000016, 100000017, 100000018, 100000019, 100000020, 100000022];

/** Groups and families share one range of ids. Families begin here. */
export const minFamilyId = 900_000;
export const isFamily = (group: number) => group >= minFamilyId;
