import { helpDesks } from "../../../wire/houseAccounts";

/** The house's accounts that answer questions by themselves. */
export const isHelpDesk = (uid: number) => helpDesks.includes(uid);
