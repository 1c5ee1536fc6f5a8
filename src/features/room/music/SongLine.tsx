import { observer } from "mobx-react-lite";
import { Picture } from "../../../kit/pictures/Picture";
import { MusicController } from "./MusicController";
import { R } from "./R";
import css from "./SongLine.module.css";

/** A song's name, and whether it is the one in the player. */
export const SongLine = observer(function SongLine({ id, name }: { id: number; name: string }) {
  const isCurrent = MusicController.song?.id === id;
  return (
    <span className={css.line} data-current={isCurrent}>
      <span className={css.name}>{name}</span>
      <Picture src={R.imagePath(isCurrent ? "music/playing.png" : "music/play.png")} />
    </span>
  );
});
