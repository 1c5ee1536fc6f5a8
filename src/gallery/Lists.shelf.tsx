import { useState } from "react";
import { ListTile } from "../kit/lists/ListTile";
import { Avatar } from "../kit/people/Avatar";
import { UserName } from "../kit/people/UserName";
import { LongList } from "../toolkit/LongList";
import { Refreshable } from "../toolkit/Refreshable";
import { sleep } from "../toolkit/timers";

export const title = "长列表";

const people = Array.from({ length: 5000 }, (_, index) => 100000001 + index);
const nothing = () => {};
const draw = (uid: number) => (
  <ListTile
    leading={<Avatar icon={`avatar/${uid % 2 ? "f" : "m"}${uid}.webp`} size={56} />}
    title={<UserName name={`用户${uid % 10000}`} id={uid} />}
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
      <Refreshable refreshing={refreshing} onRefresh={refresh}>
        <LongList rows={people} keyOf={Number} draw={draw} />
      </Refreshable>
    </div>
  );
}
