import { hasVisibleText } from "../../wire/hasVisibleText";
import { truncateText } from "../../wire/truncateText";

/** What somebody wrote, if there is anything to see in it, and so many signs of it at most. */
export const cleanUserText = (text = "", longest = 100) => (hasVisibleText(text) ? truncateText(text.trim(), longest) : "");
