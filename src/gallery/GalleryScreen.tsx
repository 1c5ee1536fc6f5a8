/*
 * Lists the gallery's shelves by the keys of `galleryShelves`; a tap opens the shelf page and
 * passes the key on as `name`.
 */
import { ListTile } from "../kit/lists/ListTile";
import { BaseAppBar } from "../kit/page/BaseAppBar";
import { OverflowScaffold } from "../kit/page/OverflowScaffold";
import { stack } from "../toolkit/stack";
import { galleryShelves } from "./galleryShelves";

export const open = () => undefined;

export const View = () => (
  <OverflowScaffold appBar={<BaseAppBar title="组件" />}>
    {Object.keys(galleryShelves).map((name) => (
      <ListTile key={name} title={name} onTap={() => stack.push("/gallery/shelf", { name })} />
    ))}
  </OverflowScaffold>
);
