import { Picture } from "../../kit/pictures/Picture";
import { R } from "./R";
import css from "./SearchBar.module.css";

/** A button that looks like the search field, and opens the page that has it. */
export const SearchFieldButton = ({ onTap }: { onTap(): unknown }) => (
  <button type="button" className={css.bar} onClick={() => onTap()}>
    <Picture src={R.imagePath("search.svg")} width={20} />
    <span className={css.hint}>{R.string("search_hint_keyword")}</span>
  </button>
);
