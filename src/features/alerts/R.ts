/*
 * Holds the alert texts; the on-air ones take a name and a pronoun.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    alert_message: "你有一个新的消息，请注意查看",
    alert_owner: "【%1】开房了，去踩%2  >",
    alert_radio: "【%1】开播了，去看%2    >",
    alert_reception: "【%1】上接待了，去看%2  >",
    alert_him: "他",
    alert_her: "她",
  },
});
