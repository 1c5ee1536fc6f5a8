/*
 * Shows a side drawer that belongs to the gallery page. The drawer needs that page's stack entry,
 * so it is made after mounting, and nothing is drawn until then.
 */
import { useEffect, useState } from "react";
import { Button } from "../kit/controls/Button";
import { ListTile } from "../kit/lists/ListTile";
import { SideDrawer } from "../kit/page/SideDrawer";
import { stack } from "../toolkit/stack";

export const title = "侧栏";

const names = ["线索", "剧本", "我的笔记", "投票"];

export function Show() {
  const [drawer, setDrawer] = useState<SideDrawer>();
  useEffect(() => {
    const page = stack.entries.findLast(({ name }) => name === "/gallery/shelf");
    if (!page) return;
    // The tiles use `made`, because `drawer` is still undefined in this closure.
    const made = new SideDrawer(page, () => names.map((name) => <ListTile key={name} title={name} onTap={made.close} />));
    setDrawer(made);
  }, []);
  if (!drawer) return null;
  return (
    <section ref={drawer.edge} style={{ height: 600 }}>
      <figure>
        <Button onTap={drawer.open}>打开侧栏</Button>
      </figure>
    </section>
  );
}
