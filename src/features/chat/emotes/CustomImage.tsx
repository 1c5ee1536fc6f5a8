import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./CustomImage.module.css";
import { OwnEmotesPageModel } from "./OwnEmotesPageModel";

export const open = (entry: Entry<object, boolean>) => new OwnEmotesPageModel(entry);

export const View = observer(function CustomImage({ model }: { model: OwnEmotesPageModel }) {
  const { emotes, chosen, remove } = model;
  return (
    <>
      <BaseAppBar
        title={R.string("chat_cutom_emoji_tag")}
        actions={
          <button
            type="button"
            className={css.remove}
            aria-label={R.string("chat_item_menu_delete")}
            aria-busy={remove.busy}
            onClick={() => remove.run()}
          >
            <Picture src={R.imagePath("chat_icon_delete.svg")} />
          </button>
        }
      />
      <QueryView of={emotes}>
        {(emotes) => (
          <div className={css.grid}>
            {emotes.map(({ id, icon }, index) => (
              <button
                key={id}
                type="button"
                aria-label={`${R.string("chat_custom_photo")}${index + 1}`}
                aria-pressed={chosen.has(id)}
                onClick={() => model.toggle(id)}
              >
                <CachedNetworkImage imageUrl={trustedImageUrl(icon, "!head150")} width="100%" height="100%" />
                <Picture src={R.imagePath(chosen.has(id) ? "ticked.svg" : "unticked.svg")} width={20} />
              </button>
            ))}
          </div>
        )}
      </QueryView>
    </>
  );
});
