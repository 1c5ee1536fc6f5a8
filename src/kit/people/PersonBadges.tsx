import type { ReactNode } from "react";
import { TitleBadge } from "../marks/TitleBadge";
import { VipBadge } from "../marks/VipBadge";
import { AgeChip } from "./AgeChip";

interface Props {
  /** `age` 0: he does not tell. */
  of: { age: number; sex: number; title: number; vip: number };
  /** What he is to the place, after his age. */
  children?: ReactNode;
}

/** Who somebody is, in small, for the line below his name. */
export const PersonBadges = ({ of: { age, sex, title, vip }, children }: Props) => (
  <>
    {age > 0 && <AgeChip sex={sex} age={age} />}
    {children}
    <TitleBadge title={title} />
    <VipBadge level={vip} />
  </>
);
