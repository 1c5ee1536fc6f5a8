import { NumText } from "../../../kit/marks/NumText";
import { PlaceMark } from "../../../kit/marks/PlaceMark";
import { FramedAvatar } from "../../../kit/people/FramedAvatar";
import { PairFaces } from "../../../kit/people/PairFaces";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { RowProps } from "../RankingView";
import type { SweetRow } from "../rankApi";
import { Giver, Item, Named } from "./Item";
import css from "./Item.module.css";
import { showImage } from "./taps";

const faceOf = ({ uid, icon, name, frame }: SweetRow["to"]) => ({
  icon,
  name,
  face: <FramedAvatar icon={icon} size={48} frame={frame} />,
  onTap: () => showImage(uid),
});

export const SweetItem = ({ row, place }: RowProps<SweetRow>) => (
  <Item>
    <PlaceMark place={place} />
    <PairFaces pair={[faceOf(row), faceOf(row.to)]} />
    <div className={css.facts}>
      <Giver of={row} onTap={() => showImage(row.uid)} />
      <p>
        <Named of={row.to} onTap={() => showImage(row.to.uid)} />
      </p>
    </div>
    <span className={css.sum}>
      <NumText>{Math.trunc(row.cents / 100)}</NumText>
      <Picture src={R.imagePath("icon_money.png")} width={18} />
    </span>
  </Item>
);
