import { observer } from "mobx-react-lite";
import { Loaded } from "../kit/loading/Loaded";
import { LoadedView } from "../kit/loading/LoadedView";
import { BaseAppBar } from "../kit/page/BaseAppBar";
import { OverflowScaffold } from "../kit/page/OverflowScaffold";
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
