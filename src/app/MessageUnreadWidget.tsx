import { BadgeNum } from "../kit/marks/BadgeNum";

/** Sits on an icon's shoulder while something waits to be read. */
export const MessageUnreadWidget = ({ count }: { count: number }) => count > 0 && <BadgeNum count={Math.min(count, 99)} />;
