import { clock } from "../../base/clock";

const quarter = 15 * 60_000;

/** The earliest start of a new order: the first quarter of an hour that is at least fifteen minutes away. In unix seconds. */
export const getLastOrderTime = (now = clock.now) => (Math.ceil(now / quarter) * quarter + quarter) / 1000;
