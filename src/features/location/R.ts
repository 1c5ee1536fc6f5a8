/*
 * The title of the location screen and its frame.
 */
import { Resources } from "../../base/R";

export const R = new Resources({ strings: { location: "地点" } });
