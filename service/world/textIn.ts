import { cut } from "../../wire/cut";
import { isVisible } from "../../wire/isVisible";

/** What somebody wrote, if there is anything to see in it, and so many signs of it at most. */
export const textIn = (text = "", longest = 100) => (isVisible(text) ? cut(text.trim(), longest) : "");
