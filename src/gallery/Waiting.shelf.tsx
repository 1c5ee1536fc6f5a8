import { Loading } from "../kit/loading/Loading";
import { Query } from "../kit/loading/Query";
import { QueryView } from "../kit/loading/QueryView";
import { sleep } from "../toolkit/timers";

export const title = "等待、失败、空";

const life = new AbortController().signal;
let tries = 0;
const failing = new Query(life, async () => {
  await sleep(500);
  if (tries++ % 2 === 0) throw new Error("网络连接错误");
  return "好了";
});
const empty = new Query(life, async () => []);

export const Show = () => (
  <>
    <figure>
      <Loading />
      <Loading progress={0.25} />
    </figure>
    <h2>失败</h2>
    <QueryView of={failing}>{(text) => <figure>{text}</figure>}</QueryView>
    <h2>空</h2>
    <QueryView of={empty} empty="还没有人来过">
      {() => null}
    </QueryView>
  </>
);
