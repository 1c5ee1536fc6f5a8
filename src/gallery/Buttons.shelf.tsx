/*
 * Shows buttons by kind and size, then busy, disabled and pressed ones, switches, and the button
 * at the foot of a page. Most taps do nothing; the multiple choice keeps its state here, and one
 * bottom button runs a slow action.
 */
import { useState } from "react";
import { Button } from "../kit/controls/Button";
import { Switch } from "../kit/controls/Switch";
import { AsyncAction } from "../kit/loading/AsyncAction";
import { BottomButton } from "../kit/page/BottomButton";
import { sleep } from "../toolkit/timers";

export const title = "按钮";

const kinds = ["main", "plain", "line", "text"] as const;
const nothing = () => {};
/**
 * Made once outside `Show`, so that drawing again does not replace an action that is still
 * running. It takes 1.5 seconds, long enough to see how the button behaves meanwhile.
 */
const slow = new AsyncAction(() => sleep(1500));

export function Show() {
  const [games, choose] = useState(["王者荣耀"]);
  // Adds the game if it is missing and takes it out if it is there. It makes a new array in both
  // cases, because React skips the update when it gets the same one.
  const turn = (game: string) => choose(games.includes(game) ? games.filter((other) => other !== game) : [...games, game]);
  return (
    <>
      {(["small", "medium"] as const).map((size) => (
        <figure key={size}>
          {kinds.map((kind) => (
            <Button key={kind} kind={kind} size={size} onTap={nothing}>
              关注
            </Button>
          ))}
        </figure>
      ))}
      <h2>忙碌、不可用</h2>
      <figure>
        {kinds.map((kind) => (
          <Button key={kind} kind={kind} busy onTap={nothing}>
            关注
          </Button>
        ))}
      </figure>
      <figure>
        {kinds.map((kind) => (
          <Button key={kind} kind={kind} disabled onTap={nothing}>
            关注
          </Button>
        ))}
      </figure>
      <h2>多选</h2>
      <figure>
        {["王者荣耀", "和平精英", "狼人杀"].map((game) => (
          <Button key={game} pressed={games.includes(game)} onTap={() => turn(game)}>
            {game}
          </Button>
        ))}
      </figure>
      <h2>开关</h2>
      <figure>
        <Switch label="开" value onChanged={nothing} />
        <Switch label="关" value={false} onChanged={nothing} />
        <Switch label="不可用" value />
      </figure>
      <BottomButton onTap={slow.run}>提交</BottomButton>
      <BottomButton disabled onTap={nothing}>
        提交
      </BottomButton>
    </>
  );
}
