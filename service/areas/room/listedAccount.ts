import type { Account } from "../../world/accounts";

/** A user as a room's lists show him. */
export const listedAccount = ({ uid, name, icon, birthday, sex, title, vip }: Account) => {
  return { uid, name, icon, birthday: Date.parse(birthday) / 1000 || 0, sex, title, vip };
};
