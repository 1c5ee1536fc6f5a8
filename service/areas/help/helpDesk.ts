import { helpDesks } from "../../../wire/houseAccounts";

/** Whether this is an account of the service that answers questions automatically. */
export const isHelpDesk = (uid: number) => helpDesks.includes(uid);
