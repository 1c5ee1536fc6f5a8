import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    search_hint_keyword: "搜索ID/昵称",
    search_clear: "清空",
    search_join: "加入",
    search_verify: "审核中",
    search_reject: "已拒绝",
    search_joined: "已加入",
    search_blacklist: "黑名单",
    search_bad_room: "踩房",
    search_family: "家族",
    search_group: "群组",
    search_user: "用户",
    search_hot: "红人",
    search_found: "找到%1个结果",
    search_nothing: "没有找到，换个词试试",
  },
  pictures,
});
