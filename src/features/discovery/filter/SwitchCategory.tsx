import { when } from "mobx";
import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { Filter, type FilterGroup } from "./Filter";
import { FilterRadioWidget } from "./FilterRadioWidget";
import css from "./SwitchCategory.module.css";

export interface FilterSheetArgs {
  load(signal: AbortSignal): Promise<FilterGroup[]>;
  before: Filter | undefined;
  /** Called before the sheet closes, because the page under it then loads its list again. */
  apply(filter: Filter): void;
}

export function open({ args: { load, before, apply }, life, close, stack, id }: Entry<FilterSheetArgs>) {
  // closes when something opens above the filters, such as an incoming call
  when(
    () => stack.top?.id !== id,
    () => close(),
    { signal: life },
  );
  const filter = new Query(life, async (signal) => new Filter(await load(signal), before));
  const submit = () => {
    if (filter.value) apply(filter.value);
    close();
  };
  return { filter, submit };
}

const shownKeys = ["sex", "level", "price", "discount", "ordering"];

/** Labels the level group plainly, because the service may send the term of a single game. */
const named = (group: FilterGroup) => (group.key === "level" ? { ...group, name: R.string("level") } : group);

/** A sheet that slides down over a list, to filter it. */
export const View = observer(function SwitchCategory({ model: { filter, submit } }: { model: ReturnType<typeof open> }) {
  return (
    <>
      <header className={css.top}>
        <h1>{R.string("filter")}</h1>
        <button type="button" aria-label={R.string("close")} onClick={() => stack.back()}>
          <Picture src={R.imagePath("close.svg")} />
        </button>
      </header>
      <div className={css.groups}>
        <QueryView of={filter}>
          {(filter) =>
            filter.groups
              .filter(({ key }) => shownKeys.includes(key))
              .map((group) => <FilterRadioWidget key={group.key} filter={filter} group={named(group)} />)
          }
        </QueryView>
      </div>
      <footer className={css.foot}>
        <Button size="large" disabled={!filter.value} onTap={submit}>
          {R.string("submit")}
        </Button>
      </footer>
    </>
  );
});
