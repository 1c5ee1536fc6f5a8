import { observer } from "mobx-react-lite";
import { useState } from "react";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import { Pager } from "../../../toolkit/Pager";
import type { ChatBarModel } from "../bar/ChatBarModel";
import { R } from "../R";
import css from "./EmotePanel.module.css";
import { EmotePanelModel } from "./EmotePanelModel";
import type { OwnEmotes } from "./OwnEmotes";
import { customEmotes, type EmoteItem, emotes, gifEmotes, magicEmotes, yellowEmotes } from "./tables";

const tabs = [
  { name: "emoji", label: "chat_emoji", icon: "kb_emoji.svg", on: "kb_emoji_on.svg" },
  { name: "favorite", label: "chat_favorite", icon: "kb_emoji_favorite.svg", on: "kb_emoji_favorite_on.svg" },
  { name: "magic", label: "chat_magic", icon: "kb_magic.svg", on: "kb_magic_on.svg" },
  { name: "yellow", label: "chat_yellow", icon: "kb_emoji_yellow.svg", on: "kb_emoji_yellow_on.svg" },
  { name: "gif", label: "chat_moving", icon: "kb_emote_gif.svg", on: "kb_emote_gif_on.svg" },
] as const;

export const open = (life: AbortSignal, bar: ChatBarModel) => new EmotePanelModel(bar, life);

export const View = observer(function EmotePanel({ model }: { model: EmotePanelModel }) {
  const { page, bar, own, show, selectPage } = model;
  const [pages] = useState(() => [
    { name: "emoji", draw: () => <Grid columns={7} items={emotes} onTap={bar.sendEmote} /> },
    { name: "favorite", draw: () => <Favorites own={own} onTap={bar.sendEmote} /> },
    { name: "magic", draw: () => <Grid columns={6} items={magicEmotes} onTap={bar.sendEmote} /> },
    { name: "yellow", draw: () => <Grid columns={6} items={yellowEmotes} onTap={bar.sendEmote} /> },
    { name: "gif", draw: () => <Grid columns={6} items={gifEmotes} onTap={bar.sendEmote} /> },
  ]);
  return (
    <div className={css.panel}>
      <div className={css.pages}>
        <Pager pages={pages} at={page} onSettle={selectPage} drawsAhead />
      </div>
      <div className={css.tabs} role="tablist">
        {tabs.map(({ name, label, icon, on }) => (
          <button
            key={name}
            type="button"
            role="tab"
            aria-label={R.string(label)}
            aria-selected={name === page}
            onClick={() => show(name)}
          >
            <Picture src={R.imagePath(name === page ? on : icon)} />
          </button>
        ))}
      </div>
    </div>
  );
});

interface GridProps {
  columns: number;
  items: readonly EmoteItem[];
  onTap(item: EmoteItem): unknown;
  children?: React.ReactNode;
}

const Grid = ({ columns, items, onTap, children }: GridProps) => (
  <div className={css.grid} style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
    {items.map((item, index) => (
      <button
        key={item.key === "custom" ? item.source : item.key}
        type="button"
        aria-label={item.name || `${R.string("chat_emoji")}${index + 1}`}
        onClick={() => onTap(item)}
      >
        {item.key === "custom" ? (
          <CachedNetworkImage imageUrl={trustedImageUrl(item.source, "!head150")} width="100%" />
        ) : (
          <img src={item.source} alt="" loading="lazy" draggable={false} />
        )}
      </button>
    ))}
    {children}
  </div>
);

const Favorites = observer(function Favorites({ own, onTap }: { own: OwnEmotes; onTap(item: EmoteItem): unknown }) {
  return (
    <Grid columns={5} items={[...customEmotes, ...own.items]} onTap={onTap}>
      <div className={css.act}>
        <ImageUpload model={own.upload} size={52} label={R.string("add")}>
          <Picture src={R.imagePath("add.svg")} width={26} />
        </ImageUpload>
      </div>
      <div className={css.act}>
        <button type="button" aria-label={R.string("modify")} onClick={own.manage}>
          <Picture src={R.imagePath("edit.svg")} width={26} />
        </button>
      </div>
    </Grid>
  );
});
