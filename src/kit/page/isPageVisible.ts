import { Util } from "../../base/phone/Util";
import type { PageStack } from "../../toolkit/PageStack";

/** Whether the user sees this page: it is on top of the stack, and the app is in the foreground. */
export const isPageVisible = (entry: { stack: Pick<PageStack, "top"> }) => Util.isAppActive && entry.stack.top === entry;
