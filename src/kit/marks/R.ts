import { titleNames } from "../../../wire/vip";
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: { badge_vip: "%1级" },
  enArrays: { rank_title_array: ["Viscount", "Earl", "Duke", "King", "Emperor"] },
  arrays: { rank_title_array: titleNames },
});
