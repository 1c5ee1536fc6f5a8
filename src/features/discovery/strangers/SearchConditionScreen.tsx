/*
 * Draws the form for a search and leaves its state and actions to the model. Interest and city can
 * be changed at once, while the filters appear when their query has a value. The button at the
 * bottom starts the search, which works without the filters, too.
 */
import { observer } from "mobx-react-lite";
import { ListTile } from "../../../kit/lists/ListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import type { Filter, FilterGroup } from "../filter/Filter";
import { FilterRadioWidget } from "../filter/FilterRadioWidget";
import { FilterRangeWidget } from "../filter/FilterRangeWidget";
import { R } from "../R";
import { SearchConditionModel } from "./SearchConditionModel";

/**
 * The query for the filters is bound to the life of this page's entry.
 */
export const open = ({ life }: Entry<object>) => new SearchConditionModel(life);

/**
 * Groups with other keys are not drawn. The order on the page is that of `filter.groups`, not of
 * this list.
 */
const shownKeys = ["sex", "city", "age"];

export const View = observer(function SearchConditionScreen({ model }: { model: SearchConditionModel }) {
  const { interest, city, filter, chooseInterest, chooseCity, search } = model;
  const foot = <BottomButton onTap={search}>{R.string("selector_find")}</BottomButton>;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("find_condition")} />} bottomNavigationBar={foot}>
      <ListTile title={R.string("interest")} subTitle={interest.name} onTap={chooseInterest} />
      <ListTile title={R.string("geo_position")} subTitle={city.name} onTap={chooseCity} />
      <QueryView of={filter}>
        {(filter) =>
          filter.groups
            .filter(({ key }) => shownKeys.includes(key))
            .map((group) => <Control key={group.key} filter={filter} group={group} />)
        }
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * For a type other than these two the result is `false`, which React draws as nothing.
 */
function Control({ filter, group }: { filter: Filter; group: FilterGroup }) {
  if (group.type === "radio") return <FilterRadioWidget filter={filter} group={group} layout="row" />;
  return group.type === "range" && <FilterRangeWidget filter={filter} group={group} />;
}
