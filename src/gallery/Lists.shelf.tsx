/*
 * Shows a virtual list of 5000 people inside a pull to refresh. Refreshing waits for a moment and
 * changes no rows.
 */
import { useState } from "react";
import { IdLine } from "../kit/people/IdLine";
import { PersonRow } from "../kit/people/PersonRow";
import { PullToRefresh } from "../toolkit/PullToRefresh";
import { sleep } from "../toolkit/timers";
import { VirtualList } from "../toolkit/VirtualList";

export const title = "长列表";

/**
 * The rows are the uids themselves, from 100000001 to 100005000, so `Number` is enough to make a
 * unique key.
 */
const people = Array.from({ length: 5000 }, (_, index) => 100000001 + index);
const nothing = () => {};
/**
 * Uid 100000001 is odd and becomes 用户1 with the picture `avatar/f100000001.webp`.
 */
const draw = (uid: number) => (
  <PersonRow
    who={{ uid, name: `用户${uid % 10000}`, icon: `avatar/${uid % 2 ? "f" : "m"}${uid}.webp` }}
    line={<IdLine id={uid} />}
    onTap={nothing}
  />
);

export function Show() {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    await sleep(1500);
    setRefreshing(false);
  };
  return (
    <div style={{ height: "calc(100vh - 80px)" }}>
      <PullToRefresh refreshing={refreshing} onRefresh={refresh}>
        <VirtualList rows={people} keyOf={Number} draw={draw} />
      </PullToRefresh>
    </div>
  );
}
