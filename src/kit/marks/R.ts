import { Resources } from "../../base/R";

export const R = new Resources({
  strings: { badge_vip: "%1级" },
  arrays: { rank_title_array: ["子爵", "伯爵", "公爵", "国王", "皇帝"] },
});
