import { useState } from "react";
import type { Entry } from "../../../src/toolkit/PageStack";

export const open = (entry: Entry) => entry;

export function View({ model: { stack } }: { model: Entry }) {
  const [isFollowed, setFollowed] = useState(false);
  const follow = () => setTimeout(setFollowed, 90, true);
  const join = () => stack.push("/demo/room", { rid: 5 });
  return (
    <div className="scroll">
      <h1>Home</h1>
      <button type="button" onClick={() => stack.push("/demo/room", { rid: 1 })}>
        Enter
      </button>
      <button type="button" onClick={() => stack.push("/demo/late", {})}>
        Late
      </button>
      <button type="button" onClick={isFollowed ? join : follow}>
        {isFollowed ? "Join" : "Follow"}
      </button>
      {Array.from({ length: 100 }, (_, n) => (
        <p key={n}>Row {n}</p>
      ))}
    </div>
  );
}
