import css from "./Tags.module.css";

/** Tags that may wrap between two of them, but not after a #. */
export const Tags = ({ tags }: { tags: string[] }) => (
  <em className={css.tags}>{tags.map((tag, at) => [at > 0 && " ", <span key={tag}>#{tag}</span>])}</em>
);
