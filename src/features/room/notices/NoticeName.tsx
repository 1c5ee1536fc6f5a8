import { getVipColor } from "../../../base/words/getVipColor";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../kit/marks/VipBadge";
import css from "./GlobalRoomMessage.module.css";
import type { NoticePerson } from "./readNotice";

/** A name in the colour of the person's VIP level. With only one badge, to leave space for the name. */
export const NoticeName = ({ who: { name, vip, title } }: { who: NoticePerson }) => (
  <>
    {title > 0 ? <TitleBadge title={title} /> : <VipBadge level={vip} />}
    <PlainNoticeName who={{ name, vip }} />
  </>
);

export const PlainNoticeName = ({ who: { name, vip } }: { who: Pick<NoticePerson, "name" | "vip"> }) => (
  <b className={css.name} style={{ color: getVipColor(vip) }}>
    {name}
  </b>
);
