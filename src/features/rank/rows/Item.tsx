import type { CSSProperties, ReactNode } from "react";
import { getVipColor } from "../../../base/words/getVipColor";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../kit/marks/VipBadge";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./Item.module.css";

interface Props {
  /** Names what a tap anywhere on the row opens. */
  label?: string;
  onTap?: (() => unknown) | undefined;
  children: ReactNode;
}

export const Item = ({ label, onTap, children }: Props) => (
  <article className={css.item}>
    {onTap && <button type="button" data-whole="row" aria-label={label} onClick={() => onTap()} />}
    {children}
  </article>
);

interface NamedProps<Person> {
  of: Person;
  /** Only for rows that open nothing themselves. */
  onTap?: (() => unknown) | undefined;
}

/** A name in the colour of the VIP level. */
export function VipName({ of: { name, vip }, onTap }: NamedProps<{ name: string; vip: number }>) {
  const text = (
    <b className={css.named} style={vip > 0 ? ({ "--level": getVipColor(vip) } as CSSProperties) : undefined}>
      {name}
    </b>
  );
  if (!onTap) return text;
  // skipped by the keyboard, which reaches the portrait instead
  return (
    <button type="button" tabIndex={-1} onClick={() => onTap()}>
      {text}
    </button>
  );
}

/** The name of a giver or a winner, with his badges. */
export const BadgedName = ({ of, onTap }: NamedProps<{ name: string; title: number; vip: number }>) => (
  <p className={css.name}>
    <TitleBadge title={of.title} />
    <VipBadge level={of.vip} />
    <VipName of={of} onTap={onTap} />
  </p>
);

export const RoomLink = ({ of: { rid, name } }: { of: { rid: number; name: string } }) =>
  rid > 0 && (
    <p className={css.room}>
      <Picture src={R.imagePath("room_little.svg")} width={14} />
      <span>{name}</span>
    </p>
  );
