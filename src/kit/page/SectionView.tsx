import { LoadedView } from "../loading/LoadedView";
import type { Section } from "./Section";

export const SectionView = ({ of: { content } }: { of: Section }) =>
  content && <LoadedView of={content}>{(shown) => <shown.View model={shown.model} />}</LoadedView>;
