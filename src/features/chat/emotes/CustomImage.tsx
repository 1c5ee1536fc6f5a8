import { observable } from "mobx";
import { observer } from "mobx-react-lite";
import { chosenImageUrl } from "../../../base/media/imageUrl";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { Loaded } from "../../../kit/loading/Loaded";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./CustomImage.module.css";
import { deleteOwnEmotes, loadOwnEmotes } from "./emotesApi";

/** The user's own emotes, to throw some away. Closes with true when it did. */
class CustomImageModel {
  readonly emotes: Loaded<Awaited<ReturnType<typeof loadOwnEmotes>>>;
  /** In the order in which they were tapped. */
  readonly chosen = observable.set<number>();

  constructor(readonly entry: Entry<object, boolean>) {
    this.emotes = new Loaded(entry.life, loadOwnEmotes);
  }

  readonly remove = new Attempt(async () => {
    if (!this.chosen.size) return Toast.show(R.string("please_choose_emoji_tag"));
    await deleteOwnEmotes([...this.chosen]);
    this.entry.close(true);
  });

  toggle(id: number) {
    if (!this.chosen.delete(id)) this.chosen.add(id);
  }
}

export const open = (entry: Entry<object, boolean>) => new CustomImageModel(entry);

export const View = observer(function CustomImage({ model }: { model: CustomImageModel }) {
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
      <LoadedView of={emotes}>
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
                <CachedNetworkImage imageUrl={chosenImageUrl(icon, "!head150")} width="100%" height="100%" />
                <Picture src={R.imagePath(chosen.has(id) ? "ticked.svg" : "unticked.svg")} width={20} />
              </button>
            ))}
          </div>
        )}
      </LoadedView>
    </>
  );
});
