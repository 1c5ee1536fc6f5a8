import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    base_order_unit: "单 (单位:",
    base_order_receiving: "单数",
    base_now: "现在",
    base_time: "时间",
    base_hour: "小时",
    base_minute: "分钟",
  },
  arrays: {
    day_list_array: ["今天", "明天", "后天"],
  },
});
