import type { ReactNode } from "react";
import { TitleBadge } from "../marks/TitleBadge";
import { VipBadge } from "../marks/VipBadge";
import { AgeChip } from "./AgeChip";

interface Props {
  /** `age` 0: not told. */
  of: { age: number; sex: number; title: number; vip: number };
  /** Further badges after the age, such as the user's role in a room. */
  children?: ReactNode;
}

/** The small badges of a user, for the row below his name. */
export const PersonBadges = ({ of: { age, sex, title, vip }, children }: Props) => (
  <>
    {age > 0 && <AgeChip sex={sex} age={age} />}
    {children}
    <TitleBadge title={title} />
    <VipBadge level={vip} />
  </>
);
