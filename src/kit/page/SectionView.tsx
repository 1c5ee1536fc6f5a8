/*
 * Draws a section's view with its model, or nothing if no code is registered.
 */
import { QueryView } from "../loading/QueryView";
import type { LazySection } from "./LazySection";

export const SectionView = ({ of: { content } }: { of: LazySection }) =>
  content && <QueryView of={content}>{(shown) => <shown.View model={shown.model} />}</QueryView>;
