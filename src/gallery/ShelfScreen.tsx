import { observer } from "mobx-react-lite";
import { BaseAppBar } from "../kit/BaseAppBar";
import { Loaded } from "../kit/Loaded";
import { LoadedView } from "../kit/LoadedView";
import { OverflowScaffold } from "../kit/OverflowScaffold";
import type { Entry } from "../toolkit/PageStack";
import css from "./ShelfScreen.module.css";
import { shelves } from "./shelves";

export const open = ({ args, life }: Entry<{ name: string }>) =>
  new Loaded(life, async () => {
    const shelf = await shelves[args.name]?.();
    if (!shelf) throw new Error("没有这个组件");
    return shelf;
  });

export const View = observer(function ShelfScreen({ model }: { model: ReturnType<typeof open> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={model.value?.title} />}>
      <LoadedView of={model}>
        {({ Show }) => (
          <div className={css.shelf}>
            <Show />
          </div>
        )}
      </LoadedView>
    </OverflowScaffold>
  );
});
