import { Util } from "../../base/phone/Util";
import type { PageStack } from "../../toolkit/PageStack";

/** Its user looks at this page, and at nothing that lies over it. Nobody listens to what is behind another page, or in a pocket. */
export const isPageVisible = (entry: { stack: Pick<PageStack, "top"> }) => Util.isAppActive && entry.stack.top === entry;
