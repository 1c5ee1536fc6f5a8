import { useState } from "react";
import { PullToRefresh } from "../../../src/toolkit/PullToRefresh";
import { VirtualList } from "../../../src/toolkit/VirtualList";

export const open = () => undefined;

const people = Array.from({ length: 5000 }, (_, n) => n);
const colours = ["#ff9fbc", "#b98cf2", "#92cfff", "#ffb866", "#86ddb4"];
const draw = (n: number) => (
  <button type="button" data-row={`person${n}`} style={{ display: "flex", gap: 12, alignItems: "center", height: 72 }}>
    <span style={{ width: 56, height: 56, borderRadius: 28, background: colours[n % colours.length] }} />
    <span style={{ flex: 1 }}>
      <strong>用户{n}</strong>
      <p>{"晚上九点，准时开麦。".repeat((n % 3) + 1).slice(0, 18)}</p>
    </span>
    <small>{n % 60}分钟前</small>
  </button>
);

export function View() {
  const [refreshing, setRefreshing] = useState(false);
  return (
    <PullToRefresh refreshing={refreshing} onRefresh={() => setRefreshing(true)}>
      <VirtualList rows={people} keyOf={Number} draw={draw} />
    </PullToRefresh>
  );
}
