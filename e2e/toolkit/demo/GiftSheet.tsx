import { useState } from "react";
import { Pager } from "../../../src/toolkit/Pager";
import { rows } from "./rows";

export const open = () => undefined;

const gifts = ["one", "two", "three"].map((name) => ({ name, draw: () => <div style={{ height: 120 }}>{name}</div> }));

export function View() {
  const [gift, setGift] = useState("one");
  document.body.dataset.gift = gift;
  return (
    <>
      <div style={{ flex: "none", height: 120 }}>
        <Pager pages={gifts} at={gift} onSettle={setGift} />
      </div>
      <div id="goods" style={{ overflow: "hidden auto" }}>
        {rows("good")}
      </div>
    </>
  );
}
