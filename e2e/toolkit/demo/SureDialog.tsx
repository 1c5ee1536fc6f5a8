import type { Entry } from "../../../src/toolkit/PageStack";

export const open = (entry: Entry<{ text: string }, boolean>) => entry;

export function View({ model: { args, close } }: { model: Entry<{ text: string }, boolean> }) {
  return (
    <>
      <h2>{args.text}</h2>
      <button type="button" onClick={() => close(true)}>
        Yes
      </button>
      <button type="button" onClick={() => close(false)}>
        No
      </button>
    </>
  );
}
