import { titleNames } from "../../../wire/vip";
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: { badge_vip: "%1级", badge_unread: "%1条未读" },
  en: { badge_unread: "%1 unread" },
  enArrays: { rank_title_array: ["Viscount", "Earl", "Duke", "King", "Emperor"] },
  arrays: { rank_title_array: titleNames },
});
