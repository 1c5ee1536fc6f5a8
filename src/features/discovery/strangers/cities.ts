import { R } from "../R";

/** `code` is the area code as a number; 0 means anywhere. */
export interface City {
  code: number;
  name: string;
}

export const anyCity = (): City => ({ code: 0, name: R.string("selector_no_limit") });

const codes = [10, 21, 20, 755, 571, 27, 28, 23, 512, 29, 25, 731, 371, 22, 574];
export const hotCities = (): City[] => codes.map((code, index) => ({ code, name: R.array("hot_city")[index] ?? "" }));
