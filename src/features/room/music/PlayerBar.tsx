import { observer } from "mobx-react-lite";
import { useState } from "react";
import { formatTimeClock } from "../../../base/words/times";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { MusicController } from "./MusicController";
import type { MusicModel } from "./MusicModel";
import css from "./PlayerBar.module.css";
import { R } from "./R";
import { Slider } from "./Slider";

const clockOf = (ms: number) => formatTimeClock(Math.trunc(ms / 1000));

/** The player's controls. Without a song the button starts the first one. */
export const PlayerBar = observer(function PlayerBar({ model }: { model: MusicModel }) {
  const { showsVolume, turnVolume } = model;
  const { song, isPlaying, duration, toggle } = MusicController;
  const plays = !!song && isPlaying && duration > 0;
  return (
    <footer className={css.place} data-open={showsVolume}>
      <Volume isShown={showsVolume} />
      <div className={css.bar}>
        <button
          type="button"
          className={css.main}
          aria-label={R.string(plays ? "room_music_pause" : "room_music_play")}
          onClick={() => toggle.run(model.songs.value?.[0])}
        >
          <Picture src={R.imagePath(plays ? "music/pause.png" : "music/play_big.png")} width={26} />
        </button>
        <div className={css.song}>
          <p className={css.name}>{song?.name}</p>
          <Progress />
        </div>
        <button
          type="button"
          className={css.setting}
          aria-label={R.string("room_music_volume")}
          aria-expanded={showsVolume}
          onClick={turnVolume}
        >
          <Picture src={R.imagePath("music/setting.png")} />
        </button>
      </div>
    </footer>
  );
});

const Progress = observer(function Progress() {
  const [dragged, drag] = useState<number>();
  const { position, duration, seek } = MusicController;
  const part = dragged ?? (duration > 0 ? Math.min(1, position / duration) : 0);
  const release = async (part: number) => {
    await seek(part).catch(() => {}); // the song has ended meanwhile
    drag(undefined);
  };
  return (
    <>
      <Slider
        label={R.string("room_music_progress")}
        valueText={clockOf(part * duration)}
        value={part}
        max={1}
        onDrag={drag}
        onRelease={release}
      />
      <div className={css.times}>
        <NumText>{clockOf(position)}</NumText>
        <NumText>{clockOf(duration)}</NumText>
      </div>
    </>
  );
});

const Volume = observer(function Volume({ isShown }: { isShown: boolean }) {
  const { volume, setVolume } = MusicController;
  return (
    <div className={css.volume} data-shown={isShown} inert={!isShown}>
      {R.string("music")}
      <Slider label={R.string("room_music_volume")} value={volume} max={100} step={1} onDrag={setVolume} />
      <span className={css.percent}>
        <NumText>{volume}%</NumText>
      </span>
    </div>
  );
});
