import { DataRepository } from "../../base/DataRepository";

/** The ways to pay that a purchase offers. 1 adds what may be spent on orders alone. */
export const getPTypes = (accountType = 0) => DataRepository.getTypes(accountType);
