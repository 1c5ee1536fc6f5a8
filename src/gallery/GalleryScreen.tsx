import { BaseAppBar } from "../kit/BaseAppBar";
import { ListTile } from "../kit/ListTile";
import { OverflowScaffold } from "../kit/OverflowScaffold";
import { stack } from "../toolkit/stack";
import { shelves } from "./shelves";

export const open = () => undefined;

export const View = () => (
  <OverflowScaffold appBar={<BaseAppBar title="组件" />}>
    {Object.keys(shelves).map((name) => (
      <ListTile key={name} title={name} onTap={() => stack.push("/gallery/shelf", { name })} />
    ))}
  </OverflowScaffold>
);
