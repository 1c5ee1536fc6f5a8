import { observer } from "mobx-react-lite";
import { Query } from "../kit/loading/Query";
import { QueryView } from "../kit/loading/QueryView";
import { BaseAppBar } from "../kit/page/BaseAppBar";
import { OverflowScaffold } from "../kit/page/OverflowScaffold";
import type { Entry } from "../toolkit/PageStack";
import { galleryShelves } from "./galleryShelves";
import css from "./ShelfScreen.module.css";

export const open = ({ args, life }: Entry<{ name: string }>) =>
  new Query(life, async () => {
    const shelf = await galleryShelves[args.name]?.();
    if (!shelf) throw new Error("没有这个组件");
    return shelf;
  });

export const View = observer(function ShelfScreen({ model }: { model: ReturnType<typeof open> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={model.value?.title} />}>
      <QueryView of={model}>
        {({ Show }) => (
          <div className={css.shelf}>
            <Show />
          </div>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});
