import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: { choose_num: "选择数量", select_less: "减少", select_more: "增加" },
  pictures,
});
