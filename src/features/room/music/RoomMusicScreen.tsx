import { observer } from "mobx-react-lite";
import { useState } from "react";
import { SwipeRow } from "../../../kit/lists/SwipeRow";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { VirtualList } from "../../../toolkit/VirtualList";
import { MusicController } from "./MusicController";
import { MusicModel } from "./MusicModel";
import { PlayerBar } from "./PlayerBar";
import { R } from "./R";
import css from "./RoomMusicScreen.module.css";
import { SearchItem } from "./SearchItem";
import { SongLine } from "./SongLine";
import type { Music } from "./songs";

export function open(entry: Entry<object>) {
  const model = new MusicModel(entry.life);
  entry.closesFirst = () => model.showsVolume && model.turnVolume;
  return model;
}

async function upload(model: MusicModel) {
  await stack.push("/wifi", {});
  await model.songs.reload();
}

export const View = observer(function RoomMusicScreen({ model }: { model: MusicModel }) {
  const cancel = model.found && (
    <button type="button" className={css.cancel} onClick={model.endSearch}>
      {R.string("cancel")}
    </button>
  );
  const bar = (
    <BaseAppBar
      title={R.string("room_my_music")}
      actions={cancel}
      actionTitle={R.string("upload")}
      onPressed={() => upload(model)}
      bottom={model.canSearch && <SearchBar model={model} />}
    />
  );
  return (
    <OverflowScaffold appBar={bar} bottomNavigationBar={<PlayerBar model={model} />}>
      {model.found ? <Found model={model} /> : <Songs model={model} />}
    </OverflowScaffold>
  );
});

const SearchBar = observer(function SearchBar({ model: { text, setText, search, isSearching } }: { model: MusicModel }) {
  return (
    <form
      className={css.search}
      aria-busy={isSearching}
      onSubmit={(event) => {
        event.preventDefault();
        (document.activeElement as HTMLElement | null)?.blur(); // the keyboard would cover the results
        search();
      }}
    >
      <Picture src={R.imagePath("music/search.svg")} width={20} />
      <input
        value={text}
        aria-label={R.string("room_music_search")}
        enterKeyHint="send"
        autoCorrect="off"
        onChange={({ target }) => setText(target.value)}
      />
    </form>
  );
});

const Found = observer(function Found({ model }: { model: MusicModel }) {
  const { found = [], owned, choose } = model;
  if (!found.length) return <ErrorData message={R.string("room_music_nothing_found")} />;
  return found.map((song, index) => (
    <SearchItem key={index} song={song} exists={owned.has(song.id)} onTap={() => choose(song)} />
  ));
});

const keyOf = ({ id }: Music) => id;

const Songs = observer(function Songs({ model }: { model: MusicModel }) {
  const { songs } = model;
  const [draw] = useState(() => (song: Music) => <Song song={song} model={model} />);
  return (
    <>
      {songs.value && <p className={css.count}>{R.string("room_music_count", songs.value.length)}</p>}
      <QueryView of={songs} empty={R.string("room_music_empty")}>
        {(rows) => <VirtualList rows={rows} keyOf={keyOf} draw={draw} />}
      </QueryView>
    </>
  );
});

const Song = observer(function Song({ song, model }: { song: Music; model: MusicModel }) {
  return (
    <SwipeRow
      onTap={() => MusicController.play(song.id)}
      label={R.string("room_remove")}
      icon={R.imagePath("music/remove.svg")}
      remove={() => model.remove(song)}
      onFolded={model.songs.reload}
    >
      <SongLine id={song.id} name={song.name} />
    </SwipeRow>
  );
});
