import type { ReactNode } from "react";
import { ComingSoon } from "../loading/ComingSoon";
import { LoadedView } from "../loading/LoadedView";
import type { Section } from "./Section";

interface Props {
  of: Section;
  /** What stands there without a section. */
  empty?: ReactNode;
}

export const SectionView = ({ of: { content }, empty = <ComingSoon /> }: Props) =>
  content ? <LoadedView of={content}>{({ View, model }) => <View model={model} />}</LoadedView> : empty;
