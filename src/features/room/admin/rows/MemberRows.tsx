import { observer } from "mobx-react-lite";
import { formatDateV1 } from "../../../../base/words/times";
import { NumText } from "../../../../kit/marks/NumText";
import { PersonBadges } from "../../../../kit/people/PersonBadges";
import { PersonRow } from "../../../../kit/people/PersonRow";
import type { RoomBan, RoomVisitor } from "../adminApi";
import { R } from "../R";
import { memberActionsFor, showBannedMenu, showManagerMenu, showMemberMenu } from "./rowMenus";
import type { AdminRowProps } from "./rows";
import css from "./rows.module.css";

const roles = { createor: "room_owner", admin: "room_manage" } as const;

function Badges({ of }: { of: RoomVisitor }) {
  return (
    <PersonBadges of={of}>
      {of.role && <span className={css.tag}>{R.string(roles[of.role])}</span>}
      {of.isSeated && <span className={css.seated}>{R.string("room_in_mic")}</span>}
    </PersonBadges>
  );
}

export const OnlineRow = observer(function OnlineRow({ row, model }: AdminRowProps<RoomVisitor>) {
  const isOffered = memberActionsFor(model, row).length > 0; // a row without actions, mostly the user's own, opens no menu
  return (
    <PersonRow who={row} size={50} line={<Badges of={row} />} {...(isOffered && { onTap: () => showMemberMenu(model, row) })} />
  );
});

export const ManagerRow = observer(function ManagerRow({ row, model }: AdminRowProps<RoomVisitor>) {
  return <PersonRow who={row} size={50} line={<Badges of={row} />} onTap={() => showManagerMenu(model, row)} />;
});

const day = 86_400;

/** "30天", and below a day "1439分钟". */
export const formatBanDuration = (seconds: number) =>
  seconds >= day ? R.string("room_few_day", Math.trunc(seconds / day)) : R.string("room_few_mins", Math.trunc(seconds / 60));

export const BannedRow = observer(function BannedRow({ row, model }: AdminRowProps<RoomBan>) {
  return (
    <PersonRow
      who={row}
      size={50}
      line={<NumText>{formatDateV1(row.since)}</NumText>}
      end={<span className={css.term}>{formatBanDuration(row.seconds)}</span>}
      onTap={() => showBannedMenu(model, row)}
    />
  );
});
