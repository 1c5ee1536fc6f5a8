import { observer } from "mobx-react-lite";
import { DownloadManger } from "./DownloadManger";
import type { FoundSong } from "./musicApi";
import css from "./SearchItem.module.css";
import { SongLine } from "./SongLine";

interface Props {
  song: FoundSong;
  /** Whether the song is on this phone. */
  exists: boolean;
  onTap(): unknown;
}

/** A result. While it is being downloaded, a bar grows behind it. */
export const SearchItem = observer(function SearchItem({ song: { id, name }, exists, onTap }: Props) {
  const progress = exists ? 0 : DownloadManger.instance.progressOf(id);
  return (
    <button
      type="button"
      className={css.item}
      data-exists={exists}
      aria-busy={DownloadManger.instance.exists(id)}
      onClick={() => onTap()}
    >
      <span className={css.progress} style={{ width: `${progress}%` }} />
      <SongLine id={id} name={name} />
    </button>
  );
});
