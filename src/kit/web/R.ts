/*
 * Defines the texts for showing web pages, including a wrong address.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    base_web: "网页",
    base_web_wrong_address: "网页地址有误",
    base_open_outside: "浏览器打开",
  },
});
