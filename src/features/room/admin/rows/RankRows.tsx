import type { ReactNode } from "react";
import { getManager } from "../../../../base/managers";
import { Util } from "../../../../base/phone/Util";
import { NumText } from "../../../../kit/marks/NumText";
import { RankBadge } from "../../../../kit/marks/RankBadge";
import { TitleBadge } from "../../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../../kit/marks/VipBadge";
import { VipName } from "../../../../kit/marks/VipName";
import { AgeChip } from "../../../../kit/people/AgeChip";
import { PairFaces } from "../../../../kit/people/PairFaces";
import { PersonBadges } from "../../../../kit/people/PersonBadges";
import { PersonRow } from "../../../../kit/people/PersonRow";
import { Picture } from "../../../../kit/pictures/Picture";
import type { GiftPair, ListedVisitor, RankedVisitor, RoomGuard } from "../adminApi";
import { R } from "../R";
import type { AdminRowProps } from "./rows";
import css from "./rows.module.css";

const showPerson = (uid: number) => getManager("personaldata").openImageScreen(uid);

const InPlace = ({ place, plain = false, children }: { place: number; plain?: boolean; children: ReactNode }) => (
  <div className={css.ranked}>
    <RankBadge place={place} plain={plain} />
    {children}
  </div>
);

/** Rounded down to whole coins. */
const Amount = ({ cents }: { cents: number }) => (
  <span className={css.amount}>
    <NumText>{Math.trunc(cents / 100)}</NumText>
    {Util.coin}
  </span>
);

export const RankedRow = ({ row }: AdminRowProps<RankedVisitor>) => (
  <InPlace place={row.place}>
    <PersonRow
      who={row}
      size={50}
      line={row.age > 0 && <AgeChip sex={row.sex} age={row.age} />}
      end={<Amount cents={row.cents} />}
      onTap={() => showPerson(row.uid)}
    />
  </InPlace>
);

const faceOf = ({ uid, icon, name }: GiftPair["to"]) => ({ icon, name, onTap: () => showPerson(uid) });

export const GiftPairRow = ({ row }: AdminRowProps<GiftPair>) => (
  <InPlace place={row.place}>
    <div className={css.pair}>
      <PairFaces pair={[faceOf(row), faceOf(row.to)]} />
    </div>
    <div className={css.names}>
      <p>
        <TitleBadge title={row.title} />
        <VipBadge level={row.vip} />
        <VipName of={row} />
      </p>
      <p>
        <VipName of={row.to} dark={false} />
      </p>
    </div>
    <Amount cents={row.cents} />
  </InPlace>
);

const levels = { 1: "room_gold", 2: "room_silver", 3: "room_brass" } as const;
const marks = { 1: "qr_radio_1.png", 2: "qr_radio_2.png", 3: "qr_radio_3.png" } as const;

export function GuardRow({ row }: AdminRowProps<RoomGuard>) {
  const level = levels[row.level as keyof typeof levels];
  return (
    <InPlace place={row.place} plain>
      <PersonRow
        who={{ uid: 0, ...row }}
        size={50}
        line={R.string("room_protect_remaining", level ? R.string(level) : "", row.left)}
        end={row.marks.map((mark) => {
          const picture = marks[mark as keyof typeof marks];
          return picture && <Picture key={mark} src={R.imagePath(picture)} width={22} />;
        })}
      />
    </InPlace>
  );
}

export const NobleVisitorRow = ({ row }: AdminRowProps<ListedVisitor>) => (
  <PersonRow
    who={row}
    size={50}
    line={<PersonBadges of={row} />}
    end={
      <span className={css.noble}>
        <TitleBadge title={row.title} />
      </span>
    }
    onTap={() => showPerson(row.uid)}
  />
);
