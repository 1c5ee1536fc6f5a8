/*
 * Draws one pair of the sweet ranking, with the giver first, the receiver second and the sum in
 * whole units: 1999 cents become 19. The row gets no tap handler of its own, because the two
 * portraits and names each open the images of their own person.
 */
import { NumText } from "../../../kit/marks/NumText";
import { RankBadge } from "../../../kit/marks/RankBadge";
import { VipName } from "../../../kit/marks/VipName";
import { FramedAvatar } from "../../../kit/people/FramedAvatar";
import { PairFaces } from "../../../kit/people/PairFaces";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { RankingRowProps } from "../RankingView";
import type { SweetRow } from "../rankApi";
import { BadgedName, RankingRow } from "./RankingRow";
import css from "./RankingRow.module.css";
import { showImage } from "./taps";

/**
 * Accepts the whole row as well as `row.to`, since loadSweet gives both these four fields.
 */
const faceOf = ({ uid, icon, name, frame }: SweetRow["to"]) => ({
  icon,
  name,
  face: <FramedAvatar icon={icon} size={48} frame={frame} />,
  onTap: () => showImage(uid),
});

export const SweetItem = ({ row, place }: RankingRowProps<SweetRow>) => (
  <RankingRow>
    <RankBadge place={place} />
    <PairFaces pair={[faceOf(row), faceOf(row.to)]} />
    <div className={css.facts}>
      <BadgedName of={row} onTap={() => showImage(row.uid)} />
      <p>
        <VipName of={row.to} onTap={() => showImage(row.to.uid)} />
      </p>
    </div>
    <span className={css.sum}>
      <NumText>{Math.trunc(row.cents / 100)}</NumText>
      <Picture src={R.imagePath("icon_money.png")} width={18} />
    </span>
  </RankingRow>
);
