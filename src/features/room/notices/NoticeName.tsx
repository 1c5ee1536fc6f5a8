import { getVipColor } from "../../../base/words/getVipColor";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../kit/marks/VipBadge";
import css from "./GlobalRoomMessage.module.css";
import type { NoticePerson } from "./readNotice";

/** A person in the colour of his rank, with only one badge, which leaves space for his name. */
export const NoticeName = ({ who: { name, vip, title } }: { who: NoticePerson }) => (
  <>
    {title > 0 ? <TitleBadge title={title} /> : <VipBadge level={vip} />}
    <Name who={{ name, vip }} />
  </>
);

export const Name = ({ who: { name, vip } }: { who: Pick<NoticePerson, "name" | "vip"> }) => (
  <b className={css.name} style={{ color: getVipColor(vip) }}>
    {name}
  </b>
);
