import { observer } from "mobx-react-lite";
import { imageUrl } from "../../../base/media/imageUrl";
import { Loaded } from "../../../kit/loading/Loaded";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../../toolkit/PageStack";
import { type Category, type CategoryGroup, loadServiceGroups } from "./dispatchApi";
import css from "./OrderCategoryScreen.module.css";
import { R } from "./R";

interface Categories {
  groups: Loaded<CategoryGroup[]>;
  choose(category: Category): void;
}

export const open = ({ life, close }: Entry<object, Category>): Categories => ({
  groups: new Loaded(life, loadServiceGroups),
  choose: close,
});

/** All that companions are good at. Gives the one that was tapped. */
export const View = observer(function OrderCategoryScreen({ model: { groups, choose } }: { model: Categories }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("all")} />}>
      <LoadedView of={groups}>
        {(groups) =>
          groups.map(({ name, categories }) => (
            <section key={name} className={css.group}>
              <h2>{name}</h2>
              {categories.map((category) => (
                <button key={category.cid} type="button" onClick={() => choose(category)}>
                  <CachedNetworkImage imageUrl={imageUrl(category.icon)} width={52} />
                  {category.name}
                </button>
              ))}
            </section>
          ))
        }
      </LoadedView>
    </OverflowScaffold>
  );
});
