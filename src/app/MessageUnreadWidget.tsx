import { BadgeNum } from "../kit/marks/BadgeNum";

/** The number of unread messages on the corner of an icon. Nothing at 0. */
export const MessageUnreadWidget = ({ count }: { count: number }) => count > 0 && <BadgeNum count={Math.min(count, 99)} />;
