import type { Entry } from "../../../src/toolkit/PageStack";

export const open = (entry: Entry<{ rid: number }, string>) => entry;

export function View({ model: entry }: { model: Entry<{ rid: number }, string> }) {
  const { stack, args } = entry;
  return (
    <div className="scroll">
      <h1>Room {args.rid}</h1>
      <button type="button" onClick={() => stack.push("/demo/room", { rid: args.rid + 1 })}>
        Next
      </button>
      <button type="button" onClick={() => stack.push("/demo/sure", { text: "Sure?" })}>
        Ask
      </button>
      <button type="button" onClick={() => entry.close("bye")}>
        Leave
      </button>
      {Array.from({ length: 200 }, (_, n) => (
        <p key={n}>Row {n}</p>
      ))}
    </div>
  );
}
