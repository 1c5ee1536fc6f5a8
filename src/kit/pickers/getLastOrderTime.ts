import { clock } from "../../base/clock";

const quarter = 15 * 60_000;

/** The earliest start of a new order, in unix seconds: the first quarter at least 15 minutes away. */
export const getLastOrderTime = (now = clock.now) => (Math.ceil(now / quarter) * quarter + quarter) / 1000;
