/*
 * Shows the service categories in their groups and gives the tapped one back to whoever opened the
 * page. Opening creates a query bound to the page's life, and the view draws the groups from it. A
 * tap passes the category to the page's close function, which ends the page with that result.
 */
import { observer } from "mobx-react-lite";
import { imageUrl } from "../../../base/media/imageUrl";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../../toolkit/PageStack";
import { type Category, type CategoryGroup, loadServiceGroups } from "./dispatchApi";
import css from "./OrderCategoryScreen.module.css";
import { R } from "./R";

interface Categories {
  groups: Query<CategoryGroup[]>;
  choose(category: Category): void;
}

/**
 * Choosing is closing: the category given to choose becomes the result that stack.push hands to
 * the order page.
 */
export const open = ({ life, close }: Entry<object, Category>): Categories => ({
  groups: new Query(life, loadServiceGroups),
  choose: close,
});

/** Lists all service categories. A tap on one closes the page and returns it. */
export const View = observer(function OrderCategoryScreen({ model: { groups, choose } }: { model: Categories }) {
  // Group names and category ids serve as React keys, so names must differ among groups and ids
  // within a group.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("all")} />}>
      <QueryView of={groups}>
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
      </QueryView>
    </OverflowScaffold>
  );
});
