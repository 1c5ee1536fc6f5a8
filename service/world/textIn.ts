import { isVisible } from "../../wire/isVisible";

/** What somebody wrote, if there is anything to see in it, and so many signs of it at most. */
export const textIn = (text = "", longest = 100) => (isVisible(text) ? [...text.trim()].slice(0, longest).join("") : "");
