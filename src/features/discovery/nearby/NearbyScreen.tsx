/*
 * Shows the people nearby as a paged list, under a bar with a filter for the sex. `open` makes the
 * model for the life of the page entry, and the view draws either the model's list or, while no
 * location is known, a notice with a button that asks for it. A choice in the filter sheet goes to
 * the model, which replaces the list, and the observing components redraw.
 */
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { Button } from "../../../kit/controls/Button";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { EndOfList } from "../../../kit/lists/EndOfList";
import { PagedView } from "../../../kit/lists/PagedView";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { scrollerOf } from "../../../toolkit/scrollerOf";
import { R } from "../R";
import { NearbyModel } from "./NearbyModel";
import css from "./NearbyScreen.module.css";
import type { Stranger } from "./readStranger";
import { StrangerRow } from "./StrangerRow";

export function open(entry: Entry<object>) {
  const model = new NearbyModel(entry.life);
  // Looks up `people` at each call, because the model replaces the list when the sex changes.
  // Without a list there is nothing to reload.
  keepFresh(entry, () => model.people?.reload());
  return model;
}

/**
 * Stands outside the component so that `draw` stays the same function from one render to the next.
 */
const draw = (who: Stranger) => <StrangerRow who={who} />;

export const View = observer(function NearbyScreen({ model }: { model: NearbyModel }) {
  const { people } = model;
  const top = useRef<HTMLElement>(null);
  // The scroller is found from the empty element in the list's head. While the list isn't shown
  // the ref is null, and a double click does nothing.
  const goUp = () => top.current && scrollerOf(top.current)?.scrollTo({ top: 0, behavior: "smooth" });
  // biome-ignore lint/a11y/noStaticElementInteractions: only a shortcut for scrolling up
  const title = <span onDoubleClick={goUp}>{R.string("nearby")}</span>;
  // The list has the sex as its key, so another choice mounts a new view and carries over no state
  // of the old one.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} actions={<Filter model={model} />} />}>
      {people ? (
        <PagedView
          key={model.sex}
          of={people}
          draw={draw}
          empty={R.string("no_data")}
          head={<i ref={top} />}
          foot={<EndOfList />}
        />
      ) : (
        <Lost model={model} />
      )}
    </OverflowScaffold>
  );
});

/**
 * The numbers are those of `SexFilter`, so a chosen entry can be handed to the model as it is.
 */
const choices = [
  { sex: 1, text: "only_men", picture: "male.png" },
  { sex: 2, text: "only_women", picture: "female.png" },
  { sex: 0, text: "all_people", picture: "all.png" },
] as const;

const Filter = observer(function Filter({ model }: { model: NearbyModel }) {
  const choose = async () => {
    const items = choices.map((choice) => ({ ...choice, label: R.string(choice.text) }));
    const chosen = await RadioBottomSheet.show(items, {
      title: R.string("nearby_filter"),
      render: ({ label, picture, sex }) => (
        <span className={css.choice}>
          <Picture src={R.imagePath(picture)} />
          {label}
          {sex === model.sex && <Picture src={R.imagePath("chosen.svg")} width={16} />}
        </span>
      ),
    });
    // Tests the entry and not its `sex`, because 0 is a valid choice: everybody.
    if (chosen) model.choose(chosen.sex);
  };
  return (
    <button type="button" className={css.filter} aria-label={R.string("nearby_filter")} onClick={choose}>
      <Picture src={R.imagePath("nearby_filter.png")} />
    </button>
  );
});

/**
 * Stands in for the list until the model has one. Its button runs the model's `ask`, which may end
 * in the phone's settings.
 */
const Lost = observer(function Lost({ model: { ask } }: { model: NearbyModel }) {
  return (
    <div className={css.lost}>
      <Picture src={R.imagePath("nearby_location.png")} width={120} />
      <p>{R.string("nearby_need_place")}</p>
      <Button size="large" busy={ask.busy} onTap={ask.run}>
        {R.string("nearby_allow")}
      </Button>
    </div>
  );
});
