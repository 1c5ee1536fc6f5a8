/*
 * Texts of the interest screen; more_interests takes the first interest's name as %1.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    interest: "兴趣",
    choose_all: "全选",
    cancel_choose_all: "取消全选",
    sure: "确定",
    choose_interest_tag_notice: "请选择至少一个兴趣标签",
    more_interests: "%1等",
  },
});
