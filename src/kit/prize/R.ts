/*
 * Holds the reward validity strings and the pictures of this folder.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    prize_for_ever: "永久有效",
    prize_ends: "失效",
  },
  pictures,
});
