import css from "./Tags.module.css";

/** A line ends between two of them, not behind a #. */
export const Tags = ({ tags }: { tags: string[] }) => (
  <em className={css.tags}>{tags.map((tag, at) => [at > 0 && " ", <span key={tag}>#{tag}</span>])}</em>
);
