import { useCallback, useEffect, useState } from "react";
import { ChatList } from "../../../src/toolkit/ChatList";
import type { Entry } from "../../../src/toolkit/PageStack";

export const open = (entry: Entry) => entry;

const line = (id: number, isMine = false) => ({ id, isMine, text: `${id} ${"好".repeat((id * 7) % 60)}` });
type Line = ReturnType<typeof line>;
const all = Array.from({ length: 20_000 }, (_, id) => line(id));
const keyOf = ({ id }: Line) => id;
const isOwn = ({ isMine }: Line) => isMine;
const draw = ({ id, text }: Line) => <div data-row={`chat${id}`}>{text}</div>;

/** Twenty thousand messages, of which only the newest page is loaded at first. Bars may appear above and below them. */
export function View() {
  const [lines, setLines] = useState(() => all.slice(-40));
  const [bars, setBars] = useState({ top: 0, foot: 0 });
  const older = useCallback(() => {
    setTimeout(() => setLines((lines) => all.slice(-lines.length - 40)), 10);
  }, []);
  useEffect(() => {
    const write = ({ detail }: CustomEventInit<boolean>) => {
      all.push(line(all.length, detail));
      setLines((lines) => all.slice(-lines.length - 1));
    };
    const show = ({ detail }: CustomEventInit<typeof bars>) => setBars((bars) => ({ ...bars, ...detail }));
    addEventListener("write", write);
    addEventListener("bars", show);
    return () => {
      removeEventListener("write", write);
      removeEventListener("bars", show);
    };
  }, []);
  return (
    <div style={{ display: "flex", flexDirection: "column", height: "100%" }}>
      {bars.top > 0 && <div style={{ height: bars.top }} />}
      <div style={{ flex: 1, minHeight: 0 }}>
        <ChatList lines={lines} keyOf={keyOf} draw={draw} onOlder={older} isOwn={isOwn} />
      </div>
      {bars.foot > 0 && <div style={{ height: bars.foot }} />}
    </div>
  );
}
