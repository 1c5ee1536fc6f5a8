import { useState } from "react";
import type { Entry } from "../../../src/toolkit/PageStack";

export const open = (entry: Entry) => entry;

export function View({ model: { stack } }: { model: Entry }) {
  const [isFollowed, setFollowed] = useState(false);
  return (
    <div className="scroll">
      <h1>Home</h1>
      <button type="button" onClick={() => stack.push("/demo/room", { rid: 1 })}>
        Enter
      </button>
      <button type="button" onClick={() => stack.push("/demo/late", {})}>
        Late
      </button>
      <button type="button" onClick={() => (isFollowed ? stack.push("/demo/room", { rid: 5 }) : setFollowed(true))}>
        {isFollowed ? "Join" : "Follow"}
      </button>
      {Array.from({ length: 100 }, (_, n) => (
        <p key={n}>Row {n}</p>
      ))}
    </div>
  );
}
