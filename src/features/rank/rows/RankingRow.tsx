import type { ReactNode } from "react";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../kit/marks/VipBadge";
import { VipName } from "../../../kit/marks/VipName";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./RankingRow.module.css";

interface Props {
  /** Names what a tap anywhere on the row opens. */
  label?: string;
  onTap?: (() => unknown) | undefined;
  children: ReactNode;
}

export const RankingRow = ({ label, onTap, children }: Props) => (
  <article className={css.item}>
    {onTap && <button type="button" data-whole="row" aria-label={label} onClick={() => onTap()} />}
    {children}
  </article>
);

interface NamedProps {
  of: { name: string; title: number; vip: number };
  /** Called for a tap on the name. Only for rows that open nothing themselves. */
  onTap?: (() => unknown) | undefined;
}

/** The name of a giver or a winner, with his badges. */
export const BadgedName = ({ of, onTap }: NamedProps) => (
  <p className={css.name}>
    <TitleBadge title={of.title} />
    <VipBadge level={of.vip} />
    <VipName of={of} onTap={onTap} />
  </p>
);

export const RoomLabel = ({ of: { rid, name } }: { of: { rid: number; name: string } }) =>
  rid > 0 && (
    <p className={css.room}>
      <Picture src={R.imagePath("room_little.svg")} width={14} />
      <span>{name}</span>
    </p>
  );
