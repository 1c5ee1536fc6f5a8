import { useCallback, useEffect, useState } from "react";
import { ChatList } from "../../../src/toolkit/ChatList";
import { Pager } from "../../../src/toolkit/Pager";
import type { Entry } from "../../../src/toolkit/PageStack";
import { PullToRefresh } from "../../../src/toolkit/PullToRefresh";
import { countEvent, rows } from "./rows";

export const open = (entry: Entry) => entry;

function News() {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = useCallback(() => {
    countEvent("refreshes");
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), 400);
  }, []);
  return (
    <PullToRefresh refreshing={refreshing} onRefresh={refresh}>
      {rows("news")}
    </PullToRefresh>
  );
}

const line = (id: number) => ({ id, text: `${id} ${"好".repeat((id * 7) % 60)}` });
const from = (first: number, length: number) => Array.from({ length }, (_, n) => line(first + n));
const keyOf = ({ id }: { id: number }) => id;
const draw = ({ id, text }: { id: number; text: string }) => <div data-row={`chat${id}`}>{text}</div>;

/** A chat that gets fifty messages a second. */
function Chat() {
  const [lines, setLines] = useState(() => from(5000, 100));
  useEffect(() => {
    const timer = setInterval(() => setLines((lines) => [...lines, line((lines.at(-1)?.id ?? 0) + 1)]), 20);
    return () => clearInterval(timer);
  }, []);
  const older = useCallback(() => {
    setTimeout(() => setLines((lines) => [...from((lines[0]?.id ?? 0) - 20, 20), ...lines]), 50);
  }, []);
  return <ChatList lines={lines} keyOf={keyOf} draw={draw} onOlder={older} />;
}

const pages = [
  { name: "news", title: "推荐", draw: () => <News /> },
  { name: "chat", title: "聊天", draw: () => <Chat /> },
  { name: "more", title: "更多", draw: () => <div className="scroll">{rows("more")}</div> },
];

export function View({ model: { stack } }: { model: Entry }) {
  const [at, setAt] = useState("news");
  document.body.dataset.at = at;
  return (
    <>
      <Pager pages={pages} at={at} onSettle={setAt} />
      <button type="button" className="corner" onClick={() => stack.push("/demo/gifts", {})}>
        礼物
      </button>
    </>
  );
}
