import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: { follow: "关注", followed: "已关注", person_page: "%1的主页" },
  pictures,
});
