/*
 * Holds the title that a form gets when its opener gives none.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    base_please_input: "请输入",
  },
});
