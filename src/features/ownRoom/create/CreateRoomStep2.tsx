import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import { BackButton, BaseAppBar } from "../../../kit/page/BaseAppBar";
import { Picture } from "../../../kit/pictures/Picture";
import { isComposing } from "../../../toolkit/isComposing";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./CreateRoomStep2.module.css";
import { offeredCategories } from "./offeredCategories";
import { TitleModel } from "./TitleModel";

export const open = ({ args, life, close }: Entry<{ type: string; rid: number }, number>) => ({
  category: offeredCategories.find(({ type }) => type === args.type),
  titles: new TitleModel({ ...args, close }, life),
});
type Model = ReturnType<typeof open>;

export const View = observer(function CreateRoomStep2({ model }: { model: Model }) {
  const { titles } = model;
  return (
    <div className={css.page} style={{ backgroundImage: `url("${R.imagePath("create_room_title_ground.svg")}")` }}>
      {titles.display === "normal" ? <Summary model={model} /> : <Typing titles={titles} />}
      {titles.display === "recommend" ? <Suggestions titles={titles} /> : <Titles titles={titles} />}
    </div>
  );
});

const Summary = observer(function Summary({ model: { category, titles } }: { model: Model }) {
  return (
    <>
      <BaseAppBar ground="clear" title={R.string("room_create_room", category?.label ?? "")} />
      <button type="button" className={css.box} onClick={titles.begin}>
        <Picture src={category?.picture} width={32} />
        {R.string("room_input_room_name")}
      </button>
    </>
  );
});

const Typing = observer(function Typing({ titles }: { titles: TitleModel }) {
  return (
    <header className={css.typing}>
      <BackButton />
      <input
        value={titles.title}
        // biome-ignore lint/a11y/noAutofocus: replaces the field that was tapped
        autoFocus
        autoCorrect="on"
        enterKeyHint="send"
        aria-label={R.string("room_input_room_name")}
        placeholder={R.string("room_input_room_name")}
        onChange={({ target }) => titles.setText(target.value)}
        onKeyDown={({ key, currentTarget, nativeEvent }) => key === "Enter" && !isComposing(nativeEvent) && currentTarget.blur()}
      />
      {titles.title ? (
        <Button busy={titles.submit.busy} onTap={titles.submit.run}>
          {R.string("create")}
        </Button>
      ) : (
        <button type="button" className={css.cancel} onClick={titles.cancel}>
          {R.string("cancel")}
        </button>
      )}
    </header>
  );
});

const Suggestions = observer(function Suggestions({ titles }: { titles: TitleModel }) {
  return (
    <ul className={css.suggestions}>
      {titles.suggestions.map(({ word, left, center, right }) => (
        <li key={word}>
          <button type="button" onClick={() => titles.setText(word)}>
            {left}
            <mark>{center}</mark>
            {right}
          </button>
        </li>
      ))}
    </ul>
  );
});

const Titles = observer(function Titles({ titles }: { titles: TitleModel }) {
  const { recent, hot, hasMore, take, turnPage } = titles;
  return (
    <main className={css.titles}>
      {recent.length > 0 && (
        <>
          <h2>{R.string("room_common_title")}</h2>
          <Chips titles={recent} onTap={take} />
        </>
      )}
      <h2>
        {R.string("room_hot_title")}
        {hasMore && (
          <button type="button" aria-label={R.string("room_other_titles")} onClick={turnPage}>
            <Picture src={R.imagePath("refresh.svg")} width={20} />
          </button>
        )}
      </h2>
      <Chips titles={hot} onTap={take} />
    </main>
  );
});

const Chips = ({ titles, onTap }: { titles: string[]; onTap(title: string): void }) => (
  <ul className={css.chips}>
    {titles.map((title) => (
      <li key={title}>
        <button type="button" onClick={() => onTap(title)}>
          {title}
        </button>
      </li>
    ))}
  </ul>
);
