import { renderToString } from "react-dom/server";
import { expect, test } from "vitest";
import { GiftPairRow } from "./RankRows";

test("both names of a pair have the colours of their VIP levels", () => {
  const [giver, to] = [1, 41].map((vip) => ({ uid: vip, icon: "", name: `VIP ${vip}`, vip }));
  const html = renderToString(
    <GiftPairRow row={{ ...giver, title: 0, to, cents: 100, place: 1 } as never} model={undefined as never} />,
  );
  const names = [...html.matchAll(/<b[^>]* style="--level:([^"]+)">([^<]+)/g)].map(([, color, name]) => [name, color]);
  expect(names).toEqual([
    ["VIP 1", "#53db70"],
    ["VIP 41", "#ff9f52"],
  ]);
});
