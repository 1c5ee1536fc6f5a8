import { hasVisibleText } from "../../wire/hasVisibleText";
import { truncateText } from "../../wire/truncateText";

/** Trims a user's text and cuts it to `longest` characters. Returns "" if nothing of it is visible. */
export const cleanUserText = (text = "", longest = 100) => (hasVisibleText(text) ? truncateText(text.trim(), longest) : "");
