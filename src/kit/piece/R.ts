/*
 * Texts of the bar that combines pieces, which looks them up by key through `R.string`.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    piece_prize: "现在合成即有机会获得：",
    piece_rules: "合成规则",
    piece_choose_number: "选择数量",
    piece_combine: "合成",
    piece_less: "减少",
    piece_more: "增加",
    piece_has_combined: "合成了字符，获得",
    piece_ranking: "手气榜",
  },
});
