/*
 * Draws one gift event: who gave, who received, in which room and when. A tap on the row opens the
 * room, but only if the room id is above 0; without one the row gets no tap handler and no room
 * label. At the end stands the picture of the gift, or, if the gift id is not above 0, a package
 * with the value in whole units: 1250 cents become x12.
 */
import { observer } from "mobx-react-lite";
import { getDateDiff } from "../../../base/words/times";
import { giftPictureUrl } from "../../../kit/gift/giftPictureUrl";
import { NumText } from "../../../kit/marks/NumText";
import { VipName } from "../../../kit/marks/VipName";
import { PairFaces } from "../../../kit/people/PairFaces";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { RankingRowProps } from "../RankingView";
import type { LoveRow } from "../rankApi";
import { BadgedName, RankingRow, RoomLabel } from "./RankingRow";
import css from "./RankingRow.module.css";
import { showRoom } from "./taps";

export const LoveItem = observer(function LoveItem({ row }: RankingRowProps<LoveRow>) {
  // The giver's fields lie directly on the row, so `row` itself is passed on as the giver.
  const { to, gift, cents, room, time } = row;
  return (
    <RankingRow label={room.name} onTap={room.rid > 0 ? () => showRoom(room.rid) : undefined}>
      <PairFaces pair={[row, to]} />
      <div className={css.facts}>
        <BadgedName of={row} />
        <p>
          {R.string("rank_reward")} <VipName of={to} />
        </p>
        <RoomLabel of={room} />
      </div>
      <div className={css.end}>
        {gift > 0 ? (
          <CachedNetworkImage imageUrl={giftPictureUrl(gift)} width={36} fit="contain" />
        ) : (
          <span className={css.sum}>
            <Picture src={R.imagePath("package.svg")} width={26} />
            <NumText>x{Math.trunc(cents / 100)}</NumText>
          </span>
        )}
        <time>{getDateDiff(time)}</time>
      </div>
    </RankingRow>
  );
});
