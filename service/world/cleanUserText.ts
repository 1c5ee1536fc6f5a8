import { hasVisibleText } from "../../wire/hasVisibleText";
import { truncateText } from "../../wire/truncateText";

/** Trims a user's text and cuts it to `maxLength` characters. Returns "" if nothing of it is visible. */
export const cleanUserText = (text = "", maxLength = 100) => (hasVisibleText(text) ? truncateText(text.trim(), maxLength) : "");
