/*
 * Draws the room backgrounds as a list of preview pictures, each in a button. A tap hands the name
 * to the caller through onChosen; the sheet itself saves nothing.
 */
import { roomBackgrounds } from "../../../../wire/room";
import { storageUrl } from "../../../base/media/imageUrl";
import { Loading } from "../../../kit/loading/Loading";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import css from "./Sheets.module.css";

/**
 * Each name serves as list key, as part of the preview's address and as alt text, so a name must
 * occur once only.
 */
interface Props {
  /** The room's own backgrounds. Empty: the usual ones. */
  names: readonly string[];
  /**
   * Compared with each name to mark the pressed button; a value outside the list leaves all
   * buttons unpressed.
   */
  current: string;
  onChosen(name: string): void;
}

export const BackgroundSheet = ({ names, current, onChosen }: Props) => (
  <ul className={css.themes}>
    {(names.length ? names : roomBackgrounds).map((name) => (
      <li key={name}>
        <button type="button" aria-pressed={name === current} onClick={() => onChosen(name)}>
          <CachedNetworkImage
            imageUrl={`${storageUrl(`static/background/theme_preview_${name}.png`)}?v=1`}
            width={67.5}
            height={90}
            alt={name}
            placeholder={<Loading />}
          />
        </button>
      </li>
    ))}
  </ul>
);
